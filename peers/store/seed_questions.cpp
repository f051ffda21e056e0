/*
 * Fills the quiz with sums made by arithmetic and with general questions from a table. Both go
 * through Seeding::add, which takes a title and four answers with the right one first, moves the
 * right one to a changing place and stores that place with the row. Grades 1 to 6 get 6 rows each,
 * 36 in all; the 45 entries of the table follow, once in English and once in Korean, which makes
 * 90 more. The order of the calls decides where the right answers stand.
 */
#include <array>
#include <cstddef>
#include <string>

#include "peers/store/seed_accounts.h"
#include "peers/store/store.h"

namespace peers {
namespace {

// The values go into the grade and lang columns as they are. 0 stands for no restriction in both,
// which is why real grades begin at 1.
constexpr int kAnyGrade = 0, kAnyLanguage = 0, kEnglish = 10, kKorean = 23;
constexpr int kGrades = 6;

// The position in this list is the number stored in the type column: Korean is 0, Maths 1, General
// 9. A new subject in the middle would renumber those behind it. Maths has no entry in the table
// below, since addSums makes its questions.
enum Subject { Korean, Maths, English, Science, SocialStudies, Music, Art, Sports, Safety, General };

// A question in both languages of the local servers; the right answer stands first.
struct Question {
  Subject subject;
  // The title, the right answer, then three wrong ones. All five must be given: a missing one
  // would be a null pointer, of which copy can't make a string. The two languages needn't ask the
  // same thing, as the Korean and English subjects show.
  std::array<const char*, 5> english, korean;
};

constexpr Question kQuestions[] = {
    {Korean,
     {"What does \"나무\" mean?", "Tree", "House", "Moon", "Shoe"},
     {"\"크다\"의 반대말은?", "작다", "높다", "길다", "넓다"}},
    {Korean,
     {"What does \"고양이\" mean?", "Cat", "Dog", "Bird", "Fish"},
     {"소리를 흉내 낸 말은?", "멍멍", "반짝반짝", "느릿느릿", "울긋불긋"}},
    {Korean, {"How do you say \"hello\"?", "안녕", "물", "학교", "가방"}, {"\"꽃\"의 받침은?", "ㅊ", "ㅅ", "ㄷ", "ㅈ"}},
    {Korean,
     {"Which word means \"water\"?", "물", "불", "산", "눈"},
     {"책을 세는 말은?", "권", "마리", "켤레", "송이"}},
    {Korean,
     {"Which word is a number?", "셋", "달", "손", "집"},
     {"바르게 쓴 것은?", "깨끗이", "깨끄시", "깨끗히", "깻끗이"}},

    {English,
     {"Which one is an animal?", "Rabbit", "Table", "Window", "Spoon"},
     {"\"사과\"는 영어로?", "Apple", "Grape", "Pear", "Peach"}},
    {English,
     {"What is the opposite of \"hot\"?", "Cold", "Tall", "Fast", "Loud"},
     {"\"Blue\"는 무슨 색?", "파란색", "빨간색", "노란색", "초록색"}},
    {English,
     {"One mouse, two ...?", "Mice", "Mouses", "Mouse", "Mices"},
     {"\"Thank you\"의 뜻은?", "고마워", "미안해", "안녕", "잘 자"}},
    {English,
     {"Which word rhymes with \"cat\"?", "Hat", "Dog", "Cup", "Sun"},
     {"\"Sunday\"는 무슨 요일?", "일요일", "월요일", "수요일", "토요일"}},
    {English,
     {"Yesterday I ... to school.", "went", "go", "goes", "going"},
     {"\"고양이\"는 영어로?", "Cat", "Dog", "Cow", "Pig"}},

    {Science,
     {"How many legs has a spider?", "8", "6", "4", "10"},
     {"거미의 다리는 몇 개?", "8개", "6개", "4개", "10개"}},
    {Science,
     {"What does ice turn into in the sun?", "Water", "Sand", "Wood", "Glass"},
     {"얼음이 녹으면?", "물", "모래", "나무", "유리"}},
    {Science,
     {"Which planet do we live on?", "Earth", "Mars", "Venus", "Saturn"},
     {"우리가 사는 행성은?", "지구", "화성", "금성", "토성"}},
    {Science,
     {"What do plants need to grow?", "Light", "Music", "Shoes", "Salt"},
     {"식물이 자라는 데 필요한 것은?", "햇빛", "음악", "신발", "소금"}},
    {Science,
     {"Which animal lays eggs?", "Hen", "Horse", "Cat", "Cow"},
     {"알을 낳는 동물은?", "닭", "말", "고양이", "소"}},

    {SocialStudies,
     {"Who brings letters?", "The postman", "The baker", "The dentist", "The farmer"},
     {"편지를 배달하는 사람은?", "집배원", "제빵사", "치과 의사", "농부"}},
    {SocialStudies,
     {"Where do we borrow books?", "Library", "Bakery", "Station", "Pool"},
     {"책을 빌리는 곳은?", "도서관", "빵집", "기차역", "수영장"}},
    {SocialStudies,
     {"What shows where places are?", "A map", "A clock", "A scale", "A mirror"},
     {"장소의 위치를 보여 주는 것은?", "지도", "시계", "저울", "거울"}},
    {SocialStudies,
     {"Where does the sun rise?", "East", "West", "North", "South"},
     {"해가 뜨는 쪽은?", "동쪽", "서쪽", "북쪽", "남쪽"}},
    {SocialStudies,
     {"Who puts out fires?", "Firefighters", "Teachers", "Pilots", "Singers"},
     {"불을 끄는 사람은?", "소방관", "선생님", "조종사", "가수"}},

    {Music,
     {"Which one has strings?", "Violin", "Drum", "Trumpet", "Flute"},
     {"줄이 있는 악기는?", "바이올린", "북", "트럼펫", "플루트"}},
    {Music,
     {"How many people sing a duet?", "2", "1", "3", "4"},
     {"이중창은 몇 명이 부를까?", "2명", "1명", "3명", "4명"}},
    {Music,
     {"Which one do you beat?", "Drum", "Harp", "Flute", "Violin"},
     {"쳐서 소리 내는 악기는?", "북", "하프", "플루트", "바이올린"}},
    {Music, {"What comes after do, re?", "Mi", "Fa", "So", "La"}, {"도, 레 다음은?", "미", "파", "솔", "라"}},
    {Music,
     {"Who leads an orchestra?", "The conductor", "The painter", "The pilot", "The cook"},
     {"오케스트라를 이끄는 사람은?", "지휘자", "화가", "조종사", "요리사"}},

    {Art,
     {"What do blue and yellow make?", "Green", "Red", "Purple", "Orange"},
     {"파랑과 노랑을 섞으면?", "초록", "빨강", "보라", "주황"}},
    {Art,
     {"What do red and white make?", "Pink", "Brown", "Green", "Blue"},
     {"빨강과 하양을 섞으면?", "분홍", "갈색", "초록", "파랑"}},
    {Art,
     {"What do painters paint with?", "A brush", "A fork", "A key", "A comb"},
     {"그림을 그릴 때 쓰는 것은?", "붓", "포크", "열쇠", "빗"}},
    {Art,
     {"Which colour is warm?", "Orange", "Blue", "Grey", "Violet"},
     {"따뜻한 느낌의 색은?", "주황", "파랑", "회색", "남색"}},
    {Art,
     {"What is a picture of oneself?", "A self-portrait", "A landscape", "A map", "A poster"},
     {"자기 얼굴을 그린 그림은?", "자화상", "풍경화", "지도", "포스터"}},

    {Sports,
     {"How many players has a football team?", "11", "5", "9", "15"},
     {"축구 한 팀은 몇 명?", "11명", "5명", "9명", "15명"}},
    {Sports,
     {"Where do we swim?", "In a pool", "On ice", "On a track", "In a ring"},
     {"수영하는 곳은?", "수영장", "얼음판", "트랙", "링"}},
    {Sports,
     {"What do we do before sports?", "Warm up", "Sleep", "Eat a lot", "Read"},
     {"운동하기 전에 하는 것은?", "준비 운동", "낮잠", "과식", "독서"}},
    {Sports,
     {"Which sport needs a racket?", "Tennis", "Judo", "Diving", "Football"},
     {"라켓이 필요한 운동은?", "테니스", "유도", "다이빙", "축구"}},
    {Sports,
     {"How many rings has the Olympic flag?", "5", "4", "6", "7"},
     {"올림픽기의 고리는 몇 개?", "5개", "4개", "6개", "7개"}},

    {Safety,
     {"At which light do we cross?", "Green", "Red", "Yellow", "None"},
     {"언제 길을 건널까?", "초록불", "빨간불", "노란불", "불이 없을 때"}},
    {Safety,
     {"What do we wear on a bicycle?", "A helmet", "A scarf", "A crown", "A mask"},
     {"자전거를 탈 때 쓰는 것은?", "안전모", "목도리", "왕관", "가면"}},
    {Safety,
     {"What do we use in a car?", "The seat belt", "A kite", "A ball", "An umbrella"},
     {"차에 타면 매는 것은?", "안전띠", "연", "공", "우산"}},
    {Safety,
     {"Somebody whom you only know from a game asks where you live and which school you go to. What do you tell them?",
      "Nothing, and I ask my parents what to do about it", "My address", "My password", "My school"},
     {"모르는 사람에게 알려도 되는 것은?", "아무것도 없다", "집 주소", "비밀번호", "학교 이름"}},
    {Safety,
     {"How do we leave a burning house?", "By the stairs", "By the lift", "Not at all", "With our toys"},
     {"불이 나면 어떻게 나갈까?", "계단으로", "승강기로", "나가지 않는다", "장난감을 챙겨서"}},

    {General, {"How many days has a week?", "7", "5", "10", "12"}, {"일주일은 며칠?", "7일", "5일", "10일", "12일"}},
    {General,
     {"Which month comes after May?", "June", "July", "April", "March"},
     {"5월 다음 달은?", "6월", "7월", "4월", "3월"}},
    {General,
     {"How many minutes has an hour?", "60", "24", "100", "12"},
     {"한 시간은 몇 분?", "60분", "24분", "100분", "12분"}},
    {General,
     {"Which season is the coldest?", "Winter", "Summer", "Spring", "Autumn"},
     {"가장 추운 계절은?", "겨울", "여름", "봄", "가을"}},
    {General,
     {"What do bees make?", "Honey", "Milk", "Cheese", "Bread"},
     {"벌이 만드는 것은?", "꿀", "우유", "치즈", "빵"}},
};

// One object has to serve the whole run, because its counter carries the place of the right answer
// on from one question to the next.
struct Seeding {
  Store& store;
  int asked = 0;

  // Where the right answer stands changes from question to question.
  void add(int grade, int language, Subject subject, const std::array<std::string, 5>& texts,
           const std::string& picture = {}) {
    // Counts from 0 and goes through the places 0, 3, 2, 1 and then 0 again, so that four
    // questions in a row use each place once.
    const auto right = static_cast<std::size_t>(asked++ * 3 % 4);
    // Turns the four answers round so that texts[1] lands at the place `right`. With right = 3,
    // places 0 to 3 show texts 2, 3, 4 and 1. The added 4 keeps the unsigned difference from going
    // below zero, and the 1 skips the title.
    const auto answer = [&](std::size_t place) { return texts[1 + (place + 4 - right) % 4]; };
    // The result column counts places from 1, so right = 3 is stored as 4 and points to answer4.
    store.database.run(
        "INSERT INTO question (grade, lang, type, title, answer1, answer2, answer3, answer4, result, imgfileurl) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        grade, language, static_cast<int>(subject), texts[0], answer(0), answer(1), answer(2), answer(3),
        static_cast<int>(right) + 1, picture);
  }

  // Sums are read in all languages. The last one of a set has a picture, whose balls are to be counted.
  void addSums(int grade) {
    // The wrong answers lie one grade and two grades above the sum, and one below it. Grade 2 with
    // the sum 24 gives 24, 26, 28 and 23. They differ from one another as long as the grade is at
    // least 1; with 0 the right answer would stand there three times.
    const auto texts = [grade](std::string question, int sum) {
      return std::array{std::move(question), std::to_string(sum), std::to_string(sum + grade),
                        std::to_string(sum + 2 * grade), std::to_string(sum - 1)};
    };
    for (int i = 0; i < 4; ++i) {
      // Numbers grow with the grade and within the set: grade 1 begins with 7 + 1, grade 6 ends
      // with 51 + 27. The smallest b is 1, so no sum shows a zero or a negative number.
      const int a = grade * 7 + i * 3, b = grade * 4 + i * 2 - 3;
      add(grade, kAnyLanguage, Maths, texts(std::to_string(a) + " + " + std::to_string(b) + " = ?", a + b));
    }
    // Gives 5, 8, 11, 14, 17 and 20 for the six grades. The picture is named after the count, so a
    // change of this formula needs pictures with other names, such as 5.png for grade 1.
    const int balls = grade * 3 + 2;
    const std::string picture = std::to_string(balls) + ".png";
    // This question has words, unlike the sums, so it is stored once for each language. The two
    // rows share the picture and the answers but are counted separately: in grade 1 the English
    // one is number 4 with the right answer at place 0, the Korean one number 5 with it at place
    // 3.
    add(grade, kEnglish, Maths, texts("How many balls are there?", balls), picture);
    add(grade, kKorean, Maths, texts("공은 모두 몇 개일까요?", balls), picture);
  }
};

// The table holds plain pointers so that it can be constexpr, while add takes strings, since the
// sums are put together at run time.
std::array<std::string, 5> copy(const std::array<const char*, 5>& texts) {
  return {texts[0], texts[1], texts[2], texts[3], texts[4]};
}

}  // namespace

void addSeedQuestions(Store& store) {
  Seeding seeding{store};
  // Starts at 1 because 0 is kAnyGrade, and because addSums needs a grade above 0 for its wrong
  // answers to differ.
  for (int grade = 1; grade <= kGrades; ++grade) seeding.addSums(grade);
  for (const Question& question : kQuestions) {
    // The sums have used the numbers 0 to 35, so the first English question is number 36, with the
    // right answer at place 0, and its Korean partner number 37, with it at place 3. Putting an
    // entry into the table moves the right answers of those after it.
    seeding.add(kAnyGrade, kEnglish, question.subject, copy(question.english));
    seeding.add(kAnyGrade, kKorean, question.subject, copy(question.korean));
  }
}

}  // namespace peers

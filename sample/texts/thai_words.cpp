#include "sample/texts/thai_words.h"

#include "app/language/thai_lexicon.h"
#include "base/code_page.h"

void AddThaiWords(SampleFiles& files) {
  constexpr std::u8string_view kWords =
      u8"สวัสดี ขอบคุณ ขอโทษ ครับ ค่ะ ฉัน ผม คุณ เขา เรา เพื่อน ใคร อะไร ที่ไหน เมื่อไร ทำไม เท่าไร กี่ "
      u8"ไป มา กลับ เดิน วิ่ง นั่ง รอ ก่อน กิน ดื่ม ซื้อ ขาย แลก ให้ ช่วย ด้วย ต้องการ อยาก มี อยู่ ทำ ได้ ไม่ ใช่ "
      u8"ดี มาก น้อย เร็ว ช้า ใหม่ เก่า แพง ถูก แข็งแรง เมือง บ้าน ตลาด ร้าน ป่า ทะเล ถ้ำ ประตู ถนน แผนที่ "
      u8"ดาบ โล่ ธนู ลูกธนู หมวก เสื้อ รองเท้า ยา ข้าว น้ำ เงิน ราคา ของ กระเป๋า กลุ่ม กิลด์ ตา ตาก กลม ลม "
      u8"หนึ่ง สอง สาม สี่ ห้า หก เจ็ด แปด เก้า สิบ";
  CThaiLexicon lexicon;
  const std::string words = FromUtf8({reinterpret_cast<const char*>(kWords.data()), kWords.size()}, 874);
  for (std::size_t start = 0, end = 0; end != words.npos; start = end + 1) {
    end = words.find(' ', start);
    lexicon.AddWord(std::string_view(words).substr(start, end - start));
  }
  lexicon.Pack();
  files.loose["ftwrk.lex"] = lexicon.MakeFile();
}

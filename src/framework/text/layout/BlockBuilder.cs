/*
 * Turns a tagged string into placed blocks of letters and pictures for a TextLayout. Build walks
 * over the string: letters go to AddLetter, tags to Apply, which changes the look for the next
 * block or adds a picture. Before a letter or picture is placed, NeedsBreak looks ahead to decide
 * whether the line ends. EndLine then gives the blocks of the line their coordinates, and EndText
 * places the last line and moves the whole text up or down. Position and look live in fields that
 * Build doesn't reset, so a builder serves for one call.
 */
using System.Globalization;

namespace lumet.tarn.ui;

public sealed partial class TextLayout
{
    /// <summary>Walks over a text once and puts its letters and inline pictures into blocks, line by line.</summary>
    private sealed class BlockBuilder
    {
        /// <summary>
        /// BeginsPhrase uses these marks too: a phrase can start right behind one of them.
        /// </summary>
        private const string Punctuation = "!?！？。、」』）…";

        /// <summary>Phrases that take a larger part of a line than this are broken: to keep them whole would leave a gap.</summary>
        private const float LongestPhrase = 0.7f;

        private readonly TextLayout layout_;
        /// <summary>
        /// Tags change font_, a copy, so that base_ keeps the size and style to which the closing
        /// tags return.
        /// </summary>
        private readonly Font base_, font_ = new();
        private readonly List<TextBlock> blocks_ = [];
        /// <summary>
        /// With spaced_, a blank parts words and vanishes where it would cross the line's end. With
        /// breaksAnywhere_, NeedsBreak also looks at the marks behind a letter.
        /// </summary>
        private readonly bool spaced_ = !Language.IsJapaneseStyleTextLayout(), breaksAnywhere_ = !Language.IsWakachiStyle();
        private readonly float width_;
        /// <summary>
        /// Not readonly, as a particle tag inserts letters while Build runs. Indices such as
        /// TextBlock.Start therefore count in the lengthened text.
        /// </summary>
        private string text_;

        private int color_, border_ = -1, blink_, horizontal_, vertical_;
        private bool bold_, emphasis_, pageFeed_;
        private MacroRuby? ruby_;

        private TextBlock? block_;
        /// <summary>
        /// Set by tags and line ends. The block itself is opened when a visible letter comes, so
        /// several tags in a row leave no empty blocks.
        /// </summary>
        private bool newBlock_ = true;
        private float x_, y_;
        // The first block of the line.
        private int lineStart_, lineHeight_;
        // Whether words are kept whole, and whether the next letter begins one.
        private readonly bool wordMode_;
        private bool wordCheck_ = true;

        public BlockBuilder(TextLayout layout, Font font, string text)
        {
            layout_ = layout;
            base_ = font;
            font_.Copy(font);
            text_ = text;
            width_ = layout.width_;
            color_ = layout.color_;
            // The lower three bits of the anchor hold the horizontal place, bits 4 to 6 the
            // vertical one.
            horizontal_ = layout.anchor_ & 7;
            vertical_ = layout.anchor_ & 0x70;
            lineHeight_ = font.usedSize_;
            wordMode_ = spaced_ && layout.multiLine_ && text.Contains(' ');
            // Advance only raises textWidth_ and ruby tags only add to the list, so both must be
            // emptied before a new pass.
            layout.textWidth_ = 0;
            layout.macroRubiesTemp_.Clear();
        }

        public TextBlock[] Build()
        {
            // The length is read anew in each round, because Apply may have lengthened text_.
            for (int i = 0; i < text_.Length; i++)
            {
                int end = text_[i] == '<' ? text_.IndexOf('>', i) : -1;
                // Just the "<" is dropped here; the letters behind it are walked over as usual.
                // Without any ">", end is -1, the difference is negative, and Read returns None,
                // so the "<" is shown as a letter.
                if (end - i > Markup.LongestTag) continue;
                Markup.Tag tag = Markup.Read(text_, i, end, out string argument);
                if (tag == Markup.Tag.None)
                {
                    AddLetter(i);
                    continue;
                }
                // Must come before Apply: AddPicture opens a block for the letters that follow and
                // clears the flag again.
                newBlock_ = true;
                Apply(tag, argument, i, end);
                i = end;
            }
            EndText();
            return [.. blocks_];
        }

        private void Apply(Markup.Tag tag, string argument, int start, int end)
        {
            switch (tag)
            {
                case Markup.Tag.Color: color_ = Markup.ReadColor(argument); break;
                case Markup.Tag.EndColor: color_ = layout_.color_; break;
                case Markup.Tag.Size: SetSize(Math.Clamp(Markup.ReadNumber(argument), 0, Markup.LargestSize)); break;
                case Markup.Tag.EndSize: SetSize(base_.size_); break;
                case Markup.Tag.Style: font_.SetStyle(Markup.ReadNumber(argument)); break;
                case Markup.Tag.EndStyle: font_.SetStyle(base_.style_); break;
                case Markup.Tag.Blink: blink_ = Markup.ReadNumber(argument); break;
                case Markup.Tag.EndBlink: blink_ = 0; break;
                case Markup.Tag.Place: SetPlace(argument); break;
                case Markup.Tag.Bold: (bold_, border_) = (true, Markup.ReadColor(argument)); break;
                case Markup.Tag.EndBold: bold_ = false; break;
                case Markup.Tag.PageFeed: pageFeed_ = true; break;
                case Markup.Tag.Particle:
                    // The particle goes in behind the tag, so Build meets its letters next and
                    // lays them out like others. In "학교<kr=1>" the letter before the tag is 교,
                    // which ends in a vowel, so 가 is inserted. At the start of the text a blank
                    // stands in for the missing letter.
                    text_ =
                    text_.Insert(end + 1, KoreanParticle.Get(start > 0 ? text_[start - 1] : ' ', Markup.ReadNumber(argument))); break;
                case Markup.Tag.Emphasis: emphasis_ = true; break;
                case Markup.Tag.EndEmphasis: emphasis_ = false; break;
                case Markup.Tag.Ruby: layout_.macroRubiesTemp_.Add(ruby_ = new MacroRuby(argument)); break;
                case Markup.Tag.EndRuby: ruby_ = null; break;
                // Pictograph, Button and Key are left here, as Build has already sorted out None.
                default: AddPicture(tag, argument, end); break;
            }
        }

        private void SetSize(int size)
        {
            font_.SetSize(size, usePreset: true);
            // Within a line the height only grows, so going back to a smaller size leaves room for
            // the larger letters. EndLine starts afresh.
            lineHeight_ = Math.Max(lineHeight_, font_.usedSize_);
        }

        /// <summary>
        /// Letters can be combined, as in "rb". The horizontal place takes effect when the current
        /// line is aligned, the vertical one in EndText for the whole text.
        /// </summary>
        private void SetPlace(string letters)
        {
            foreach ((char letter, int anchor) in ((char, int)[])[('l', Graphics.ANCHOR_LEFT), ('c', Graphics.ANCHOR_CENTER), ('r', Graphics.ANCHOR_RIGHT)])
                if (letters.Contains(letter)) horizontal_ = anchor;
            foreach ((char letter, int anchor) in ((char, int)[])[('t', Graphics.ANCHOR_TOP), ('m', Graphics.ANCHOR_MIDDLE), ('b', Graphics.ANCHOR_BOTTOM)])
                if (letters.Contains(letter)) vertical_ = anchor;
            // The current line and those after it count from the top again; lines already aligned
            // keep their places.
            y_ = 0;
        }

        private float Measure(string text) => font_.StringWidthF(text);

        /// <summary>
        /// How much wider the block gets by this text. That may be less than the text's own width, as letters can be joined or moved together.
        /// </summary>
        private float GetAdvance(string text) =>
            block_ == null || newBlock_ || text[0] is < 'Ͱ' or > '\u2000' && font_.GetGUIStyle()?.font is { IsDots: true } ? Measure(text)
                : Measure(block_.Text + text) - block_.Width;

        /// <summary>
        /// The second half of a surrogate pair counts as combining, so it joins its first half and
        /// no line end can part them.
        /// </summary>
        private static bool IsCombining(char c) =>
            c > 0xFF && (char.IsLowSurrogate(c)
                || char.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.SpacingCombiningMark);

        private void AddLetter(int i)
        {
            char c = text_[i];
            // A combining mark joins the last block even if a tag stands between, and skips the
            // check for a line end, since it can't stand apart from its letter.
            if (IsCombining(c) && block_ is { Text.Length: > 0 })
            {
                string joined = block_.Text + c;
                float wider = Measure(joined) - block_.Width;
                block_.Text = joined;
                Advance(wider);
                return;
            }
            // A surrogate pair is measured whole here, though only its first half is added below.
            // The second half comes in the next round and then adds just the difference to the
            // width already counted.
            string letter = char.IsHighSurrogate(c) && i + 1 < text_.Length ? text_.Substring(i, 2) : c.ToString();
            float w = c is '\n' or '\r' ? 0 : GetAdvance(letter);
            // A 、 or 。 that no longer fits stays in the line and sticks out over its end. It
            // counts as 0 wide, so the line is aligned as if it weren't there.
            bool hangs = (layout_.format_ || !Language.IsWakachiStyle()) && c is '、' or '。' && width_ != -1 && x_ + w > width_;
            bool space = spaced_ && c == ' ', hidden = c is '\n' or '\r';
            if (c == '\n' || !hangs && NeedsBreak(i, i, letter, w))
            {
                EndLine();
                hidden |= space;
            }
            if (space) wordCheck_ = true;
            if (hidden) return;
            if (newBlock_) Open();
            if (block_!.Start < 0) block_.Start = i;
            // Measured again, because a line end or a tag may have put the letter into a new
            // block, where it no longer joins the letters before it.
            w = hangs ? 0 : GetAdvance(letter);
            block_.Text += c;
            Advance(w);
            ruby_ = ruby_?.Add(c, i);
        }

        private void Advance(float width)
        {
            x_ += width;
            block_!.Width += width;
            layout_.textWidth_ = Math.Max(layout_.textWidth_, x_);
        }

        private void AddPicture(Markup.Tag tag, string argument, int end)
        {
            string[] arguments = argument.Split(',');
            float w = GetPictureWidth(tag, arguments);
            // The empty string tells NeedsBreak that this is a picture. Index end is the ">" of
            // the tag, so what follows the picture begins at end + 1.
            if (NeedsBreak(end, end + 1, "", w)) EndLine();
            Open();
            block_!.Kind = tag;
            block_.Arguments = arguments;
            block_.IsBold = block_.IsEmphasis = false;
            Advance(w);
            // Takes the letters that follow; otherwise they would be added to the picture's own
            // block.
            Open();
        }

        /// <summary>
        /// For a key tag this also replaces the first argument, a button, by its command, which
        /// DrawButton later reads from the block. MeasureWord passes an array of its own, so
        /// nothing is converted twice.
        /// </summary>
        private float GetPictureWidth(Markup.Tag tag, string[] arguments)
        {
            int size = font_.usedSize_;
            switch (tag)
            {
                case Markup.Tag.Pictograph: return GetPictograph(arguments[0])?.GetWidth(arguments, size) ?? 0;
                case Markup.Tag.Button: return size + 2;
                default:
                    if (!int.TryParse(arguments[0], CultureInfo.InvariantCulture, out int button) || button == -1) return size;
                    int command = KeyConfig.GetButton2CommandKey(button);
                    arguments[0] = command.ToString(CultureInfo.InvariantCulture);
                    return KeyConfig.GetDrawSizeCommandKeys(command, arguments.Length > 1 ? Markup.ReadNumber(arguments[1]) : 0);
            }
        }

        /// <summary>Whether the line ends before a letter or picture.</summary>
        private bool NeedsBreak(int i, int wordStart, string letter, float w)
        {
            if (width_ == -1 || !layout_.multiLine_) return false;
            if (x_ + w > width_) return true;
            // Keeps a letter together with closing marks behind it. If the width is 100, x_ is 80
            // and letters are 20 wide, る would fit, but る」 needs 120, so the line ends before る.
            if (breaksAnywhere_ && (letter == "" || !NeverBegins(letter[0])) && x_ + w + MeasureEnding(i + 1) > width_) return true;
            // In a line of 100, a phrase 60 wide at x_ 50 moves to the next line as a whole; one
            // 80 wide exceeds the limit of 70 and is broken.
            if (layout_.keepsPhrases_ && x_ > 0 && BeginsPhrase(i) && MeasurePhrase(i) is var phrase && x_ + phrase > width_ && phrase < width_ * LongestPhrase)
                return true;
            if (letter == " " || !wordCheck_ || !wordMode_) return false;
            // One answer holds for the whole word, until a blank sets the flag again. A picture
            // adds its own width below, as wordStart lies behind its tag.
            wordCheck_ = false;
            // A word that's wider than the whole box is cut where the box ends.
            return x_ > 0 && x_ + (letter == "" ? w : 0) + MeasureWord(wordStart) > width_;
        }

        /// <summary>The width of the letters from here on that may not begin a line. The letter before them stays in one line with them.</summary>
        private float MeasureEnding(int start)
        {
            int end = start;
            while (end < text_.Length && NeverBegins(text_[end])) end++;
            return end > start ? Measure(text_[start..end]) : 0;
        }

        /// <summary>Whether no line may begin with this letter, in languages without blanks: marks, long and small vowels.</summary>
        private static bool NeverBegins(char c) => Punctuation.Contains(c) || c is '・' or 'ー' or 'っ' or 'ッ' or 'ぁ' or 'ぃ' or 'ぅ' or 'ぇ' or 'ぉ'
            or 'ゃ' or 'ゅ' or 'ょ' or 'ァ' or 'ィ' or 'ゥ' or 'ェ' or 'ォ' or 'ャ' or 'ュ' or 'ョ';

        /// <summary>
        /// Whether a phrase, a word with its endings, begins here in a text without blanks: behind a mark, where another script follows Hiragana, or where more
        /// Hiragana follows the particle of a word.
        /// </summary>
        private bool BeginsPhrase(int i) => i > 0 && !NeverBegins(text_[i]) && text_[i] > '\u2000'
            && (Punctuation.Contains(text_[i - 1]) || (IsHiragana(text_[i]) ? IsBehindParticle(i) : IsHiragana(text_[i - 1])));

        /// <summary>
        /// In 私はここ a phrase begins at the first こ: は stands before it and 私, which isn't Hiragana,
        /// before that. Behind Hiragana, は could as well be part of a word.
        /// </summary>
        private bool IsBehindParticle(int i) => i > 1 && text_[i - 1] is 'が' or 'は' or 'を' or 'に' or 'も' && text_[i - 2] > '\u2000' && !IsHiragana(text_[i - 2])
            // No phrase begins with these letters: they end a verb, as in 上がる, or form one particle with the letter before them, as in には.
            && text_[i] is not ('ら' or 'り' or 'る' or 'れ' or 'ろ' or 'ん' or 'は' or 'も' or 'の' or 'と' or 'へ');

        private static bool IsHiragana(char c) => c is >= '\u3040' and < '\u30A0';

        private float MeasurePhrase(int start)
        {
            // Starts one further on, since a phrase begins at start itself and would end the
            // search at once.
            int end = start + 1;
            while (end < text_.Length && text_[end] is not ('\n' or '<') && !BeginsPhrase(end)) end++;
            // A closing 、 or 。 isn't counted, as AddLetter can let it stick out over the line's
            // end.
            return Measure(text_[start..end].TrimEnd('、', '。'));
        }

        private float MeasureWord(int start)
        {
            float width = 0;
            for (int i = start; i < text_.Length && text_[i] is not (' ' or '\n'); i++)
            {
                // Tags inside a word take no width unless they show a picture; a "<" that begins
                // no tag is measured as a letter.
                if (text_[i] == '<' && text_.IndexOf('>', i) is var end && Markup.Read(text_, i, end, out string argument) is not Markup.Tag.None and var tag)
                {
                    if (tag is Markup.Tag.Pictograph or Markup.Tag.Button or Markup.Tag.Key) width += GetPictureWidth(tag, argument.Split(','));
                    i = end;
                }
                else width += Measure(text_[i].ToString());
            }
            return width;
        }

        /// <summary>
        /// The block takes its own copy of the font and look, so later tags don't change letters
        /// already laid out.
        /// </summary>
        private void Open()
        {
            block_ = new TextBlock(layout_, font_, color_) { Blink = blink_, BorderColor = border_, IsBold = bold_, IsEmphasis = emphasis_ };
            blocks_.Add(block_);
            newBlock_ = false;
        }

        private void AlignLine()
        {
            // Without a width the lines are placed around 0: right-aligned ones end there, and a
            // centred one 60 wide begins at -30.
            float room = width_ == -1 ? 0 : width_;
            float x = horizontal_ switch { Graphics.ANCHOR_RIGHT => room - x_, Graphics.ANCHOR_CENTER => room / 2 - x_ / 2, _ => 0 };
            for (int i = lineStart_; i < blocks_.Count; i++)
            {
                blocks_[i].X = x;
                // Centres smaller letters in the line: in a height of 24, those of size 16 begin 4
                // lower.
                blocks_[i].Y = y_ + (lineHeight_ - blocks_[i].Font.usedSize_) / 2;
                x += blocks_[i].Width;
            }
            lineStart_ = blocks_.Count;
        }

        private void EndLine()
        {
            // Has to come first, as it reads x_, y_ and lineHeight_ before they are set for the
            // next line.
            AlignLine();
            int step = layout_.lineSpace_ + lineHeight_;
            if (pageFeed_ && !layout_.autoScale_ && layout_.height_ > 0)
            {
                // The last line of a page needs no space below it, so one lineSpace_ is added:
                // height 116, space 4 and step 24 give 5 lines. At least 1 keeps the remainder
                // below from dividing by zero.
                int lines = Math.Max(1, (int)((layout_.height_ + layout_.lineSpace_) / step));
                while ((int)(y_ / step + 0.1f) % lines != 0) y_ += step;
                // Taken off because the step is added again below. With 5 lines of step 20, a feed
                // at y_ 40 runs to 100, goes back to 80, and the next line begins at 100.
                y_ -= step;
            }
            pageFeed_ = false;
            x_ = 0;
            y_ += step;
            lineHeight_ = font_.usedSize_;
            newBlock_ = true;
        }

        private void EndText()
        {
            // The last line has no line end behind it and is still to be aligned. After this y_ is
            // the height of the text, with no space below the last line.
            if (lineStart_ < blocks_.Count)
            {
                AlignLine();
                y_ += lineHeight_;
            }
            float height = layout_.height_, room = height == -1 ? 0 : height;
            float move = vertical_ switch { Graphics.ANCHOR_BOTTOM => room - y_, Graphics.ANCHOR_MIDDLE => (room - y_) / 2, _ => 0 };
            // A text higher than its box begins at the top, so its first lines stay in view.
            if (height != -1) move = Math.Max(move, 0);
            foreach (TextBlock block in blocks_) block.Y += move;
        }
    }
}

namespace lumet.tarn.ui;

// Readings over Japanese words. They come from a dictionary that is used for all texts, or from tags in the text itself.
public sealed partial class TextLayout
{
    private sealed record Ruby(string Word, string[] Parts);

    /// <summary>
    /// The small reading that a tag puts over a word, while the letters of that word are still being collected. With several parts, each belongs to one letter.
    /// </summary>
    private sealed class MacroRuby(string ruby)
    {
        private readonly string[] parts_ = ruby.Split('/');
        private string word_ = "";

        public int Index { get; private set; } = -1;

        public Ruby Ruby => new(word_, parts_);

        /// <summary>Adds a letter to the word. Returns null when the word is complete, otherwise this object for the next letter.</summary>
        public MacroRuby? Add(char letter, int index)
        {
            if (Index < 0) Index = index;
            word_ += letter;
            return parts_.Length > 1 && word_.Length == parts_.Length ? null : this;
        }
    }

    private static readonly Dictionary<char, List<Ruby>> rubyTable_ = [];

    private readonly List<MacroRuby> macroRubiesTemp_ = [];

    private void PlaceRubies()
    {
        for (int b = 0; b < textBlocks_.Length; b++)
            for (int i = 0; i < textBlocks_[b].Text.Length; i++)
                if (FindRuby(b, i) is { } ruby)
                {
                    // The letters of the word, which may go on in the next block.
                    var letters = new List<(TextBlock Block, int Index)>();
                    for (int block = b, index = i; letters.Count < ruby.Word.Length && block < textBlocks_.Length; index++)
                    {
                        if (index >= textBlocks_[block].Text.Length) (block, index) = (block + 1, -1);
                        else letters.Add((textBlocks_[block], index));
                    }
                    if (ruby.Parts.Length == letters.Count)
                        for (int k = 0; k < letters.Count; k++) PlaceRuby(ruby.Parts[k], letters[k..(k + 1)]);
                    else if (ruby.Parts.Length == 1) SplitRuby(ruby.Parts[0], letters);
                }
    }

    /// <summary>Places a word's reading. If the word lies in two blocks, each gets a part of the reading, by its share of the word's letters.</summary>
    private void SplitRuby(string ruby, List<(TextBlock Block, int Index)> letters)
    {
        int first = letters.FindIndex(letter => letter.Block != letters[0].Block);
        if (first < 0)
        {
            PlaceRuby(ruby, letters);
            return;
        }
        int part = Math.Clamp((int)(ruby.Length * (float)first / letters.Count + 0.5f), 1, ruby.Length);
        PlaceRuby(ruby[..part], letters[..first]);
        PlaceRuby(ruby[part..], letters[first..]);
    }

    private void PlaceRuby(string ruby, List<(TextBlock Block, int Index)> letters)
    {
        if (ruby == "") return;
        (TextBlock block, int start) = letters[0];
        float left = block.X + block.Font.StringWidthF(block.Text[..start]);
        float width = block.Font.StringWidthF(block.Text.Substring(start, letters.Count)) * 0.97f;
        float pitch = Math.Max(width / ruby.Length, font_.size_ * RubyScale / 100);
        float centre = left + width / 2 - pitch * (ruby.Length - 1) / 2;
        for (int i = 0; i < ruby.Length; i++) block.Rubies.Add((ruby[i].ToString(), centre + pitch * i, block.Y));
    }

    private Ruby? FindRuby(int block, int index)
    {
        int place = textBlocks_[block].Start + index;
        if (macroRubiesTemp_.FindIndex(ruby => ruby.Index == place) is >= 0 and var found)
        {
            Ruby ruby = macroRubiesTemp_[found].Ruby;
            macroRubiesTemp_.RemoveAt(found);
            return ruby;
        }
        if (!rubyEnable_ || !rubyTable_.TryGetValue(textBlocks_[block].Text[index], out List<Ruby>? candidates)) return null;
        string text = textBlocks_[block].Text[index..] + (block + 1 < textBlocks_.Length ? textBlocks_[block + 1].Text : "");
        return candidates.Find(ruby => text.StartsWith(ruby.Word, StringComparison.Ordinal));
    }
}

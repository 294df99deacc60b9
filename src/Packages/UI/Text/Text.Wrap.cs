namespace Velmoran.UI;

// Decides where lines end when the text may wrap.
partial class Text
{
    /// <summary>How many sizes are tried. If the last one does not fit either, the layout shrinks the text further.</summary>
    private const int MostSizes = 32;

    /// <summary>The tolerance for rounding, so that a text fits whose height is that of its box.</summary>
    private const float Slack = 1.0001f;
    /// <summary>The share of the greatest size that fits which a text takes, to have some room for lines that end well.</summary>
    private const float RoomForPhrases = 0.94f;

    private const string NeverFirst = "、。，．・！？：；）］｝」』】〕〉》”’…‥—～〜％ー々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ.,!?:;)]}%\"' \u00A0";
    private const string NeverLast = "（［｛「『【〔〈《“‘([{$¥￥+#\"' \u00A0";

    private Break[] _breaks = [];

    /// <summary>The positions of each paragraph in the order of reading. The text itself holds Arabic in the order of drawing.</summary>
    private int[] _order = [];

    private enum Break : byte
    {
        None,
        /// <summary>The space becomes a line feed.</summary>
        AtSpace,
        /// <summary>A line feed is put before the character.</summary>
        Before,
    }

    /// <summary>
    /// Fills the lines in the text's own size, and in smaller ones for as long as they do not fit the height of the box. Each smaller size makes room
    /// for one more line.
    /// </summary>
    private void BreakLines()
    {
        var text = _shown.Characters;
        if (_breaks.Length < text.Length)
            (_breaks, _order) = (new Break[text.Length * 2], new int[text.Length * 2]);
        var breaks = _breaks.AsSpan(0, text.Length);
        foreach (var paragraph in text.Split('\n'))
            ArabicShaping.ReadingOrder(text[paragraph], paragraph.Start.Value, _order.AsSpan(paragraph));

        FactorSize = 1;
        breaks.Clear();
        var unbroken = HeightOf(text, [], 1);
        for (var tries = 0; tries < MostSizes; tries++)
        {
            breaks.Clear();
            var widest = FillLines(text, breaks);
            var height = HeightOf(text, breaks, 1);
            if (height * FactorSize <= _boundary.Y * Slack)
                break;

            // The next size is the one at which the first of the new lines that did not fit has room.
            var count = text.Length - breaks.Count(Break.None);
            var line = count == 0 ? 0 : (height - unbroken) / count;
            var over = line <= 0 ? height : unbroken + line * Math.Clamp(MathF.Floor((_boundary.Y * Slack / FactorSize - unbroken) / line) + 1, 0, count);
            FactorSize = Math.Min(_boundary.Y / over, widest > 0 ? _boundary.X / widest : 1);
        }
        if (FactorSize < 1 && breaks.ContainsAnyExcept(Break.None))
            GrowAgain(text, breaks);
        BreakAtPhrases(text, breaks);
        TakeLines(text, breaks);
    }

    /// <summary>Looks for a larger size that fits as well. The sizes went down in steps, so the last one may be smaller than necessary.</summary>
    private void GrowAgain(ReadOnlySpan<char> text, Span<Break> breaks)
    {
        var (smallest, fits, tooLarge) = (FactorSize, FactorSize, 1f);
        for (var tries = 0; tries < 5; tries++)
        {
            FactorSize = (fits + tooLarge) / 2;
            breaks.Clear();
            FillLines(text, breaks);
            if (HeightOf(text, breaks, 1) * FactorSize <= _boundary.Y * Slack)
                fits = FactorSize;
            else
                tooLarge = FactorSize;
        }
        FactorSize = Math.Max(smallest, fits * RoomForPhrases);
        breaks.Clear();
        FillLines(text, breaks);
    }

    /// <summary>Marks where lines end at the present size. Returns the greatest width of a line in the text's own size.</summary>
    private float FillLines(ReadOnlySpan<char> text, Span<Break> breaks)
    {
        var widest = 0f;
        var spread = 0;
        for (var start = 0; start < text.Length;)
        {
            var end = text[start..].IndexOf('\n') is >= 0 and var found ? start + found : text.Length;
            widest = Math.Max(widest, FillParagraph(text, breaks, start, end, ref spread));
            start = end + 1;
        }
        return widest;
    }

    private float FillParagraph(ReadOnlySpan<char> text, Span<Break> breaks, int start, int end, ref int spread)
    {
        var limit = _boundary.X / FactorSize;
        float width = 0, widest = 0, widthAtPlace = 0, inkAtPlace = 0;
        var (place, kind) = (-1, Break.None);
        for (var step = start; step < end; step++)
        {
            var i = _order[step];
            if (i == step && i > start && IsGap(text[i - 1], text[i]) && !_shown[i].IsJoined)
                (place, kind, widthAtPlace, inkAtPlace) = (i, Break.Before, width, width);
            var before = width;
            width += _shown[i].Advance(_characterSpacing, _quality);
            if (step > start && IsSpace(text, i))
                (place, kind, widthAtPlace, inkAtPlace) = (i, Break.AtSpace, width, before);
            if (width <= limit)
                continue;

            if (place >= 0)
            {
                breaks[place] = kind;
                widest = Math.Max(widest, inkAtPlace);
                width -= widthAtPlace;
                place = -1;
            }
            else if (i == step)
            {
                // A word that is too long for any line turns all spaces before it into line ends.
                for (; spread < i; spread++)
                    if (spread > 0 && text[spread - 1] != '\n' && IsSpace(text, spread))
                        breaks[spread] = Break.AtSpace;
            }
        }
        return Math.Max(widest, width);
    }

    /// <summary>Writes the lines one below the other, as they will stand on screen.</summary>
    private void TakeLines(ReadOnlySpan<char> text, ReadOnlySpan<Break> breaks)
    {
        if (!breaks.ContainsAnyExcept(Break.None))
            return;

        _spare.Clear();
        for (var start = 0; start < text.Length;)
        {
            var end = text[start..].IndexOf('\n') is >= 0 and var found ? start + found : text.Length;
            var first = start;
            for (var step = start; step < end; step++)
            {
                var i = _order[step];
                if (breaks[i] == Break.None)
                    continue;
                TakeLine(text, _order.AsSpan(first..step));
                _spare.AddLineFeed(_shown[i]);
                first = breaks[i] == Break.AtSpace ? step + 1 : step;
            }
            TakeLine(text, _order.AsSpan(first..end));
            if (end < text.Length)
                _spare.AddLineFeed(_shown[end]);
            start = end + 1;
        }
        (_shown, _spare) = (_spare, _shown);
    }

    // The characters of a line keep the order that they had in the whole paragraph.
    private void TakeLine(ReadOnlySpan<char> text, Span<int> positions)
    {
        positions.Sort();
        foreach (var i in positions)
            _spare.Add(text[i], _shown[i]);
    }

    // A space that carries a mark does not count, or a line would begin with the mark alone.
    private bool IsSpace(ReadOnlySpan<char> text, int i) => text[i] == ' ' && (i + 1 == text.Length || !_shown[i + 1].IsJoined);

    // Whether a line may end between the two characters. Chinese and Japanese have no spaces. Their closing signs stay with the word before them,
    // opening ones with the next.
    private static bool IsGap(char before, char after) =>
        (IsWide(before) || IsWide(after) || before is '…' or '”' && after is '“') && !NeverFirst.Contains(after) && !NeverLast.Contains(before);

    private static bool IsWide(char c) =>
        c is >= '\u3000' and <= '\u30FF' or >= '\u31F0' and <= '\u31FF' or >= '\u3400' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';
}

namespace Velmoran.UI;

// Where lines end when the text may wrap.
partial class Text
{
    /// <summary>Sizes that are tried before the last one has to do; the layout then shrinks what is still too large.</summary>
    private const int MostSizes = 32;

    /// <summary>A text whose height is that of its box fits, whatever the last digits say.</summary>
    private const float Slack = 1.0001f;

    private Break[] _breaks = [];

    private enum Break : byte
    {
        None,
        /// <summary>The space becomes a line feed.</summary>
        AtSpace,
        /// <summary>A line feed is put before the character.</summary>
        Before,
    }

    /// <summary>
    /// Fills the lines in the text's own size, and in smaller ones for as long as they do not fit the height of the box.
    /// Each smaller size makes room for one line more.
    /// </summary>
    private void BreakLines()
    {
        var text = _shown.Characters;
        if (_breaks.Length < text.Length)
            _breaks = new Break[Math.Max(text.Length, _breaks.Length * 2)];
        var breaks = _breaks.AsSpan(0, text.Length);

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

            // The first of the new lines that went over the edge decides.
            var count = text.Length - breaks.Count(Break.None);
            var line = count == 0 ? 0 : (height - unbroken) / count;
            var over = line <= 0 ? height : unbroken + line * Math.Clamp(MathF.Floor((_boundary.Y * Slack / FactorSize - unbroken) / line) + 1, 0, count);
            FactorSize = Math.Min(_boundary.Y / over, widest > 0 ? _boundary.X / widest : 1);
        }
        TakeLines(text, breaks);
    }

    /// <summary>Marks where lines end at the present size, and tells the greatest width without it.</summary>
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
        // Arabic stands in the order of drawing: its first word is the last one here.
        var backwards = ArabicShaping.IsShaped(text[start..end]);
        var limit = _boundary.X / FactorSize;
        float width = 0, widest = 0, widthAtPlace = 0, inkAtPlace = 0;
        var (place, kind) = (-1, Break.None);
        for (var step = 0; step < end - start; step++)
        {
            var i = backwards ? end - 1 - step : start + step;
            if (!backwards && i > start && IsGap(text[i - 1], text[i]) && !_shown[i].IsJoined)
                (place, kind, widthAtPlace, inkAtPlace) = (i, Break.Before, width, width);
            var before = width;
            width += _shown[i].Advance(_characterSpacing, _quality);
            if (i > start && IsSpace(text, i))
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
            else if (!backwards)
            {
                // A word that is too long for any line looks for its place further up, where every space gives way.
                for (; spread < i; spread++)
                    if (spread > 0 && text[spread - 1] != '\n' && IsSpace(text, spread))
                        breaks[spread] = Break.AtSpace;
            }
        }
        return Math.Max(widest, width);
    }

    /// <summary>Writes the lines as they will stand, one below the other.</summary>
    private void TakeLines(ReadOnlySpan<char> text, ReadOnlySpan<Break> breaks)
    {
        if (!breaks.ContainsAnyExcept(Break.None))
            return;

        _spare.Clear();
        for (var start = 0; start < text.Length;)
        {
            var end = text[start..].IndexOf('\n') is >= 0 and var found ? start + found : text.Length;
            if (ArabicShaping.IsShaped(text[start..end]))
                TakeBackwards(text, breaks, start, end);
            else
                for (var i = start; i < end; i++)
                {
                    if (breaks[i] != Break.None)
                        _spare.AddLineFeed(_shown[i]);
                    if (breaks[i] != Break.AtSpace)
                        _spare.Add(text[i], _shown[i]);
                }
            if (end < text.Length)
                _spare.AddLineFeed(_shown[end]);
            start = end + 1;
        }
        (_shown, _spare) = (_spare, _shown);
    }

    private void TakeBackwards(ReadOnlySpan<char> text, ReadOnlySpan<Break> breaks, int start, int end)
    {
        for (var i = end - 1; i >= start; i--)
        {
            if (i > start && breaks[i] == Break.None)
                continue;
            var isSpace = breaks[i] == Break.AtSpace;
            for (var k = isSpace ? i + 1 : i; k < end; k++)
                _spare.Add(text[k], _shown[k]);
            if (isSpace)
                _spare.AddLineFeed(_shown[i]);
            end = i;
        }
    }

    // One that carries a mark is no gap, or a line would begin with the mark alone.
    private bool IsSpace(ReadOnlySpan<char> text, int i) => text[i] == ' ' && (i + 1 == text.Length || !_shown[i + 1].IsJoined);

    // Chinese and Japanese have no spaces. Their closing signs stay with the word before them, opening ones with the next.
    private static bool IsGap(char before, char after) =>
        IsWide(before) && IsWide(after) && !"、。，．！？：；）」』】〉》”’ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ".Contains(after) && !"（「『【〈《“‘".Contains(before);

    private static bool IsWide(char c) =>
        c is >= '\u3000' and <= '\u30FF' or >= '\u31F0' and <= '\u31FF' or >= '\u3400' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';
}

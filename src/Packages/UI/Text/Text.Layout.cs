using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Places the characters. The first baseline lies at 0, and so does the end of the widest line. The mesh moves the whole block into the box.
partial class Text
{
    private readonly List<int> _lineBreaks = [];
    private TextRun _shown = new(), _spare = new();
    private float _maxTopPoint;

    /// <summary>A line of the shown text: the position of its last character, its letter size, and how many letters and pictures it has.</summary>
    private readonly record struct Line(int Last, float Size, int Letters, int Pictures);

    /// <summary>The factor by which the whole text was shrunk to fit its box.</summary>
    public float FactorSize { get; set; } = 1;

    /// <summary>The text as it stands on screen, line by line, with a grave accent for each picture.</summary>
    public string Shown => _shown.Characters.ToString();

    /// <summary>The width and height of the lines as they were laid out last, in units.</summary>
    public Vector2 TextSize => new(MaxWidthLine, GetTextHeight(_shown.Characters, FactorSize));

    /// <summary>The way from the middle of the box to the middle of the lines.</summary>
    public Vector3 TextOffset => OffsetOf(TextSize);

    /// <summary>How far letters reach above the baseline, in letter sizes.</summary>
    public float FontAscent => _font == null ? 0 : _font.Ascent(1);
    /// <summary>How far letters reach below the baseline, in letter sizes.</summary>
    public float FontDescent => FontLineHeight - FontAscent;
    /// <summary>The height of a line in letter sizes.</summary>
    public float FontLineHeight => _font == null ? 0 : _font.LineHeight(1);

    public float MaxWidthLine
    {
        get
        {
            var text = _shown.Characters;
            float widest = 0, width = 0;
            var begins = true;
            for (var i = 0; i < text.Length; i++)
            {
                if (text[i] == '\n')
                {
                    (width, begins) = (0, true);
                    continue;
                }
                var record = _shown[i];
                width += record.Advance(_characterSpacing, Math.Max(1, record.CharacterInfo.Size), i == text.Length - 1, begins);
                widest = Math.Max(widest, width);
                begins = false;
            }
            return widest;
        }
    }

    /// <summary>Returns the height of a text in the styles of the shown one, shrunk by a factor.</summary>
    public float GetTextHeight(ReadOnlySpan<char> text, float factorSize) => HeightOf(text[..Math.Min(text.Length, _shown.Count)], [], factorSize);

    /// <summary>Whether the text runs from right to left, so that its last character is the one on the left.</summary>
    public bool RunsLeftwards => ArabicShaping.RunsLeftwards(_shown.Characters);

    /// <summary>Returns the place of a caret: just behind the last character, at half the height of the letters.</summary>
    public Vector3 GetTextEndPosition()
    {
        var size = TextSize;
        var place = OffsetOf(size) + new Vector3(size.X / 2, (size.Y - FactorSize * _scale * FontAscent) / 2, 0);
        if (_shown.Count == 0)
            return place;
        if (RunsLeftwards)
            return place with { X = place.X - size.X };
        var last = _shown[_shown.Count - 1];
        return place + new Vector3(last.TopRightVert.X, last.Position.Y, last.Position.Z);
    }

    /// <summary>Shrinks the text as a whole until it fits into its box.</summary>
    public void SetScaleText()
    {
        var width = MaxWidthLine;
        FactorSize = width > 0 ? Math.Min(1, _boundary.X / width) : 1;
        var height = GetTextHeight(_shown.Characters, FactorSize);
        if (height > 0)
            FactorSize *= Math.Min(1, _boundary.Y / height);
    }

    private Vector3 OffsetOf(Vector2 size)
    {
        var room = (_boundary - size) / 2;
        return new(((int)_textAnchor % 3 - 1) * room.X, (1 - (int)_textAnchor / 3) * room.Y, 0);
    }

    private void ProcessText(bool parse)
    {
        if (Characters.ContainsAny('\t', '\r'))
            (_text, _written) = (Value.Replace("\t", "    ").Replace("\r", ""), null);
        if (parse || _parsed.Count == 0)
            Parse();

        // Trimming and dropping characters does not move the styles: the first one shown has the first style.
        var text = _parsed.Characters;
        if (_lineBreaking)
            text = text.Trim();
        _shown.Clear();
        foreach (var character in text)
            if (_allowEmoji || !char.IsSurrogate(character))
                _shown.Add(character, _parsed[_shown.Count]).FontSize = _scale * _parsed[_shown.Count - 1].SizeFactor;
        if (ArabicShaping.IsNeeded(_shown.Characters))
        {
            _spare.Clear();
            ArabicShaping.Shape(_shown.Characters, (character, source) => _spare.Add(character, _shown[source]));
            (_shown, _spare) = (_spare, _shown);
        }
        UpdateGlyphs();
    }

    private void UpdateGlyphs()
    {
        var text = _shown.Characters;
        for (var i = 0; i < text.Length;)
        {
            var record = _shown[i];
            var length = record.QuadData is null ? Font.ClusterLength(text[i..]) : 1;
            if (_font!.TryGetGlyph(text.Slice(i, length), GetFontSize(record), record.CharacterInfo.Style, out var glyph))
                record.CharacterInfo = glyph;
            record.IsJoined = false;
            for (var joined = i + 1; joined < i + length; joined++)
                (_shown[joined].CharacterInfo, _shown[joined].IsJoined) = (record.CharacterInfo, true);
            i += length;
        }
    }

    /// <summary>Returns the pixel size in which a character is drawn.</summary>
    public int GetFontSize(TextInfo record) => record.CharacterInfo.Size != 0 ? record.CharacterInfo.Size : _quality;

    private void LayOut()
    {
        if (_lineBreaking)
            BreakLines();
        SetScaleText();
        PlaceCharacters();
        AlignLines();
    }

    private Line LineAt(ReadOnlySpan<char> text, ReadOnlySpan<Break> breaks, int first)
    {
        var size = _scale;
        int letters = 0, pictures = 0;
        for (var i = first; ; i++)
        {
            var record = _shown[i];
            var isFeed = text[i] == '\n' || (i < breaks.Length && breaks[i] == Break.AtSpace);
            if (record.QuadData is not null)
                pictures++;
            else if (!isFeed)
                letters++;
            if (record.QuadData is null && text[i] != ' ')
                size = Math.Max(size, record.FontSize);
            if (isFeed || i == text.Length - 1 || (i + 1 < breaks.Length && breaks[i + 1] == Break.Before))
                return new(i, size, letters, pictures);
        }
    }

    private float Step(float factor, float sizeBefore, float size) =>
        FontAscent * factor * size + (_lineSpacing - 1) * factor + FontDescent * factor * sizeBefore;

    private float HeightOf(ReadOnlySpan<char> text, ReadOnlySpan<Break> breaks, float factor)
    {
        _maxTopPoint = 0;
        if (_font == null || text.IsEmpty)
            return 0;

        float y = 0, top = 0, bottom = 0, sizeBefore = 0;
        for (var first = 0; first < text.Length;)
        {
            var line = LineAt(text, breaks, first);
            if (first > 0)
                y -= Step(factor, sizeBefore, line.Size);
            if (line.Letters > line.Pictures)
                (top, bottom) = (Math.Max(top, y + FontAscent * factor * line.Size), Math.Min(bottom, y - FontDescent * factor * line.Size));
            for (var i = first; line.Pictures > 0 && i <= line.Last; i++)
                if (_shown[i] is { QuadData: { } quad } record)
                {
                    var size = record.FontSize * factor;
                    var foot = y + (FontLineHeight / 2 - FontDescent) * factor * line.Size - quad.Size.Y * size / 2 + quad.Offset.Y * size;
                    (top, bottom) = (Math.Max(top, foot + quad.Size.Y * size), Math.Min(bottom, foot));
                }
            (first, sizeBefore) = (line.Last + 1, line.Size);
        }
        _maxTopPoint = top;
        return top - bottom;
    }

    private void PlaceCharacters()
    {
        _lineBreaks.Clear();
        var text = _shown.Characters;
        float y = 0, sizeBefore = 0;
        for (var first = 0; first < text.Length;)
        {
            var line = LineAt(text, [], first);
            if (first > 0)
                y -= Step(FactorSize, sizeBefore, line.Size);
            var middle = y + (FontLineHeight / 2 - FontDescent) * FactorSize * line.Size;
            var x = 0f;
            for (var i = first; i <= line.Last; i++)
            {
                var record = _shown[i];
                record.ScaledSize = record.FontSize * FactorSize;
                record.Position = record.IsJoined ? _shown[i - 1].Position : new(x, record.QuadData is { } quad ? middle - quad.Size.Y * record.Size / 2 : y, 0);
                x += record.Advance(_characterSpacing, GetFontSize(record));
            }
            var last = text[line.Last] == '\n' ? Math.Max(0, line.Last - 1) : line.Last;
            if (_lineBreaks.Count == 0 || _lineBreaks[^1] != last)
                _lineBreaks.Add(last);
            (first, sizeBefore) = (line.Last + 1, line.Size);
        }
    }

    private void AlignLines()
    {
        if (_lineBreaks.Count == 0)
            return;
        var right = float.MinValue;
        foreach (var last in _lineBreaks)
            right = Math.Max(right, _shown[last].TopRightVert.X);

        var text = _shown.Characters;
        var share = (int)_textAnchor % 3 / 2f;
        // Texts on the left all begin at the same place, whatever letter they end with, so that labels line up and a name does not move while it is
        // typed. In the middle the ink counts, or a single digit would hang to the right.
        var end = share switch
        {
            0 => MaxWidthLine,
            1 => right,
            _ => (MaxWidthLine + right + _shown[0].TopLeftVert.X) / 2,
        };
        var first = 0;
        foreach (var last in _lineBreaks)
        {
            var shift = (right - _shown[last].TopRightVert.X) * share - end;
            // The line feed behind the line moves with it.
            for (; first <= last || (first == last + 1 && first < text.Length && text[first] == '\n'); first++)
                _shown[first].Position += new Vector3(shift, 0, 0);
        }
    }
}

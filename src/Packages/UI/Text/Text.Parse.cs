using System.Globalization;
using System.Runtime.InteropServices;
using Engine;

namespace Velmoran.UI;

// Reads the markup. Tags do not nest: a closing one goes back to the text's own values.
partial class Text
{
    private const string HexDigits = "0123456789ABCDEFabcdef";

    /// <summary>Stands in the text where a picture is drawn.</summary>
    private const char Placeholder = '`';

    private static readonly Dictionary<string, Color> NamedColors = new()
    {
        ["red"] = new(1, 0, 0),
        ["green"] = new(0, 1, 0),
        ["blue"] = new(0, 0, 1),
        ["yellow"] = new(1, 0.92156863f, 0.015686275f),
        ["cyan"] = new(0, 1, 1),
        ["magenta"] = new(1, 0, 1),
        ["black"] = new(0, 0, 0),
        ["white"] = new(1, 1, 1),
        ["grey"] = new(0.5f, 0.5f, 0.5f),
        ["gray"] = new(0.5f, 0.5f, 0.5f),
        ["clear"] = new(0, 0, 0),
    };

    private readonly TextRun _parsed = new();
    private readonly TextInfo _style = new();
    private bool _animateText;

    /// <summary>The pictures of emoji by their characters. Each is drawn once, in the size of the text that showed it first.</summary>
    public static Dictionary<string, EmojiTexture> Emojis { get; } = [];
    public static Dictionary<string, QuadData> QuadEmojis { get; } = [];

    private void Parse()
    {
        var text = Characters;
        _parsed.Clear();
        CountEmojis = 0;
        OnlyOneEmoji = false;
        _animateText = _isGradientColor && _gradientData is { Animated: true };
        _style.ClearStyle();
        SetStyle(_fontStyle);

        for (var at = 0; at < text.Length;)
        {
            if (_allowEmoji && EmojiHelper.IsEmoji(text, at))
                at += AddEmoji(text, at);
            else if (_richText && text[at] == '<' && ReadTag(text[at..]) is > 0 and var length)
                at += length;
            else
                _parsed.Add(text[at++], _style);
        }
    }

    /// <summary>Applies the tag at the start of the text and returns its length, or 0 when there is none.</summary>
    private int ReadTag(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf('>');
        if (end < 0)
            return 0;
        var equals = text[..end].IndexOf('=');
        var key = equals < 0 ? text[..(end + 1)] : text[..(equals + 1)];
        var value = equals < 0 ? default : text[(equals + 1)..end];
        switch (key)
        {
            case "<b>":
                SetStyle(_style.CharacterInfo.Style | FontStyle.Bold);
                break;
            case "<i>":
                SetStyle(_style.CharacterInfo.Style | FontStyle.Italic);
                break;
            case "</b>":
                SetStyle((_style.CharacterInfo.Style & ~FontStyle.Bold) | (_fontStyle & FontStyle.Bold));
                break;
            case "</i>":
                SetStyle((_style.CharacterInfo.Style & ~FontStyle.Italic) | (_fontStyle & FontStyle.Italic));
                break;
            case "<c=":
                (_style.ColorData, _style.GradientData) = (null, null);
                if (Find(TextData.Instance.Gradients, value, static g => g.Name) is { } gradient)
                    ApplyGradient(gradient);
                else
                    _style.ColorData = GetColor(value);
                break;
            case "</c>":
                (_style.ColorData, _style.GradientData) = (null, null);
                break;
            case "<size=" or "<s=":
                if (float.TryParse(value, NumberStyles.Any, CultureInfo.InvariantCulture, out var factor) && float.IsFinite(factor))
                    _style.SizeFactor = factor;
                break;
            case "</size>" or "</s>":
                _style.SizeFactor = 1;
                break;
            case "<preset=" or "<p=":
                if (Find(TextData.Instance.Presets, value, static p => p.Name) is { } preset)
                    ApplyPreset(preset);
                break;
            case "</preset>" or "</p>":
                _style.ClearStyle();
                break;
            case "<quad=" or "<q=":
                var quad = Find(TextData.Instance.Quads, value, static q => q.Name);
                if (quad is not null || TextData.RuntimeQuads.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(value, out quad))
                    AddQuad(quad);
                break;
            case "<br>":
                _parsed.Add('\n', _style);
                break;
            default:
                return 0;
        }
        return end + 1;
    }

    private void SetStyle(FontStyle style) => _style.CharacterInfo = new() { Style = style };

    private void AddQuad(QuadData quad) => _parsed.Add(Placeholder, _style).QuadData = quad;

    // A preset sets only what it has. Other styles stay as they were, and a gradient goes before a colour.
    private void ApplyPreset(TextPreset preset)
    {
        _style.SizeFactor = preset.Scale;
        if (preset is { IsGradient: true, GradientData: { } gradient })
            ApplyGradient(gradient);
        else
            _style.ColorData = new() { Color = preset.Color };
        if (preset.IsShadow)
            _style.ShadowData = preset.Shadow;
        if (preset.IsOutline)
            _style.OutlineData = preset.Outline;
    }

    private void ApplyGradient(GradientData gradient)
    {
        _style.GradientData = gradient;
        _animateText |= gradient.Animated;
    }

    /// <summary>Returns a colour by name: one of the game's own, a hex code without hash sign, or one of the common names.</summary>
    public ColorData GetColor(ReadOnlySpan<char> name)
    {
        if (Find(TextData.Instance.Colors, name, static c => c.Name) is { } own)
            return new() { Color = own.Color };
        if (ValidHexcode(name))
            return new() { Color = HexToColor(name) };
        var alpha = _color.A / 255f;
        return new() { Color = (NamedColors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var known) ? known : (Color)_color) with { A = alpha } };
    }

    public static bool ValidHexcode(ReadOnlySpan<char> hex) => hex.Length is 3 or 4 or 6 or 8 && !hex.ContainsAnyExcept(HexDigits);

    /// <summary>Reads one or two digits for each channel, the alpha last.</summary>
    public static Color32 HexToColor(ReadOnlySpan<char> hex)
    {
        Span<char> pairs = stackalloc char[hex.Length * 2];
        for (var i = 0; hex.Length <= 4 && i < hex.Length; i++)
            pairs[2 * i] = pairs[2 * i + 1] = hex[i];
        Color32.TryParse(hex.Length <= 4 ? pairs : hex, out var color);
        return color;
    }

    private static T? Find<T>(List<T> all, ReadOnlySpan<char> name, Func<T, string> nameOf) where T : class
    {
        foreach (var one in CollectionsMarshal.AsSpan(all))
            if (one is not null && name.SequenceEqual(nameOf(one)))
                return one;
        return null;
    }

    /// <summary>Puts the picture of the emoji at the given place into the text and returns how many characters it took.</summary>
    private int AddEmoji(ReadOnlySpan<char> text, int at)
    {
        var emoji = EmojiHelper.GetFirstEmoji(text, at);
        if (!Emojis.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(emoji, out var picture))
            Emojis.Add(emoji.ToString(), picture = new(emoji.ToString(), _quality));

        // An emoji without colours is drawn like a letter, if there is a letter for it.
        if (picture.IsBlank && _font!.TryGetGlyph(emoji, _quality, _style.CharacterInfo.Style, out _))
        {
            foreach (var character in emoji)
                _parsed.Add(character, _style);
            return emoji.Length;
        }

        CountEmojis++;
        OnlyOneEmoji = CountEmojis == 1 && _parsed.Count == 0 && at + emoji.Length == text.Length;
        AddQuad(QuadOf(emoji, picture));
        return emoji.Length;
    }

    private QuadData QuadOf(ReadOnlySpan<char> emoji, EmojiTexture picture)
    {
        var data = _emojiData ?? new();
        var known = QuadEmojis.GetAlternateLookup<ReadOnlySpan<char>>();
        if (known.TryGetValue(emoji, out var first) && first.Size == data.Size && first.Offset == data.Offset)
            return first;
        var quad = new QuadData(data, picture);
        known.TryAdd(emoji, quad);
        return quad;
    }
}

/*
 * Splits the words of one order into a verb, a queue of plain values and a table of options,
 * besides an easing curve. Whoever carries the order out takes values from the front and options
 * by name, and what is taken is gone. So values must be asked for in the order in which they are
 * written, and ExpectNoMore must come last.
 */
using System.Globalization;

namespace Lumora.Story;

/// <summary>One order to a role, such as "to 12 -6.5 in 2 by Run": a verb, its values, and options in any order.</summary>
internal sealed class Direction
{
    private static readonly string[] OptionNames = ["in", "for", "arc", "by", "speed", "from", "until", "mix", "fall", "toward", "spread", "volume", "up", "pan"];

    private static readonly Dictionary<string, Ease> Curves = new()
    {
        ["evenly"] = Eases.Linear,
        ["smoothly"] = Eases.InOutSine,
        ["faster"] = Eases.InQuad,
        ["slower"] = Eases.OutQuad,
        ["overshoot"] = Eases.OutBack,
        ["windup"] = Eases.InBack,
        ["bounce"] = Eases.OutBounce,
        ["spring"] = Eases.OutElastic,
    };

    private readonly Queue<string> _values = [];
    private readonly Dictionary<string, string> _options = [];
    private readonly Ease? _curve;

    public Direction(float time, ReadOnlySpan<string> words)
    {
        (Time, Verb) = (time, words.Length > 0 ? words[0] : throw new FormatException("an order is empty"));
        // Curve names win over options, and an option without a word after it counts as a value.
        // "to 12 -6.5 in 2 by Run" gives the values 12 and -6.5 and the options in=2 and by=Run. A
        // slot order has only the option "for", so its slots and pictures may bear the names of
        // the others. A repeated option keeps its last word.
        for (var i = 1; i < words.Length; i++)
            if (Curves.TryGetValue(words[i], out var curve))
                _curve = curve;
            else if (i + 1 < words.Length && OptionNames.Contains(words[i]) && (Verb != "slot" || words[i] == "for"))
                _options[words[i]] = words[++i];
            else
                _values.Enqueue(words[i]);
    }

    public float Time { get; }
    public string Verb { get; }
    /// <summary>
    /// Looks at the next value without taking it. This and HasNumber are both false when no value
    /// is left.
    /// </summary>
    public bool HasWord => _values.TryPeek(out var value) && !IsNumber(value, out _);
    public bool HasNumber => _values.TryPeek(out var value) && IsNumber(value, out _);

    public static bool IsNumber(string word, out float number) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    public static float ToNumber(string word) => IsNumber(word, out var number) ? number : throw new FormatException($"{word} is no number");

    public string Word() => _values.TryDequeue(out var value) ? value : throw new FormatException($"{Verb} lacks a value");
    public float Number() => ToNumber(Word());
    /// <summary>
    /// A word in front stays in the queue, and the usual number is returned.
    /// </summary>
    public float Number(float usual) => HasNumber ? Number() : usual;
    public string? WordOf(string option) => _options.Remove(option, out var value) ? value : null;
    public float? NumberOf(string option) => WordOf(option) is { } value ? ToNumber(value) : null;
    public Timing Timing(bool evenly = false) => new(Time, NumberOf("in") ?? 0, _curve ?? (evenly ? Eases.Linear : Eases.InOutSine));

    /// <summary>Throws when the order has values or options left that nobody asked for, because they are mistakes in the staging.</summary>
    public void ExpectNoMore()
    {
        if (_values.Concat(_options.Keys).FirstOrDefault() is { } left)
            throw new FormatException($"{Verb} has no use for \"{left}\"");
    }
}

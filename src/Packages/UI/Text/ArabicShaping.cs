using System.Globalization;
using System.Text;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Turns Arabic as it is typed into Arabic as it is drawn from left to right: each letter in the form that its
/// neighbours ask for, each line in the order in which it stands on screen. What was shaped before stays as it is.
/// </summary>
public static class ArabicShaping
{
    private const char Lam = '\u0644', Tatweel = '\u0640';
    private const string Mirrored = "()[]{}<>«»", InsideNumbers = ".,:/- \u00A0", BesideNumbers = "%+-$€£#";

    /// <summary>The forms of each letter, which lie side by side: alone, at the end, at the beginning, in the middle.</summary>
    private static readonly Dictionary<char, (char First, int Count)> Forms = MakeForms();

    /// <summary>The direction of a character. Numbers run like Latin words and yet stand apart from them.</summary>
    private enum Way { Neutral, Latin, Number, Arabic }

    /// <summary>One character to draw, and the typed one it comes from.</summary>
    private readonly record struct Drawn(char Character, int Source, Way Way);

    /// <summary>Whether the text has letters in their typed form. The tatweel does not count, because it has no other form.</summary>
    public static bool IsNeeded(ReadOnlySpan<char> text)
    {
        // Not ContainsAnyInRange, which allocates until the runtime has optimised it.
        foreach (var character in text)
            if (character is (>= '\u0621' and <= '\u063F') or (>= '\u0641' and <= '\u064A') or (>= '\u0671' and <= '\u06D3'))
                return true;
        return false;
    }

    /// <summary>
    /// Whether a line begins on the right, shaped or not. A Latin first word does not decide, because it may be a name. For a reader of Arabic one
    /// Arabic letter is enough; for others most letters must be Arabic.
    /// </summary>
    internal static bool RunsLeftwards(ReadOnlySpan<char> line)
    {
        int arabic = 0, others = 0;
        foreach (var c in line)
            if (c is >= '\uFEF5' and <= '\uFEFC')
                arabic += 2;
            else if (IsForm(c) || Forms.ContainsKey(c))
                arabic++;
            else if (IsOtherLetter(c))
                others++;
        return arabic > others || (arabic > 0 && Game.IsRunning && Font.Language == "ar");
    }

    /// <summary>Fills in the positions of a shaped line in the order in which they are read. Counting begins with the given one.</summary>
    internal static void ReadingOrder(ReadOnlySpan<char> line, int first, Span<int> order)
    {
        for (var i = 0; i < line.Length; i++)
            order[i] = first + i;
        var leftwards = RunsLeftwards(line);

        // Turns round the words that run against their sentence, and then the whole sentence if it begins on the right.
        for (var i = 0; i < line.Length; i++)
        {
            if (!(leftwards ? IsOtherLetter(line[i]) : IsForm(line[i])))
                continue;
            var last = i;
            for (var k = i; k < line.Length && !(leftwards ? IsForm(line[k]) : IsOtherLetter(line[k])); k++)
                if (char.IsLetterOrDigit(line[k]))
                    last = k;
            // A sign that hangs on the last word moves with that word.
            while (last + 1 < line.Length && line[last + 1] != ' ' && !char.IsLetter(line[last + 1]))
                last++;
            var from = i;
            while (from > 0 && line[from - 1] != ' ' && !char.IsLetter(line[from - 1]))
                from--;
            order[from..(last + 1)].Reverse();
            i = last;
        }
        if (leftwards)
            order[..line.Length].Reverse();
    }

    /// <summary>
    /// Shapes a text for drawing. A text with tags is returned as it is, because the tags would no longer enclose the same words. The component that
    /// shows it shapes it after it has read the tags.
    /// </summary>
    public static string Shape(string text)
    {
        if (!IsNeeded(text) || (text.IndexOf('<') is >= 0 and var tag && text.IndexOf('>', tag) >= 0))
            return text;
        var shaped = new StringBuilder(text.Length);
        Shape(text, (character, _) => shaped.Append(character));
        return shaped.ToString();
    }

    /// <summary>Passes on each character to draw, with the index of the typed one whose style it keeps.</summary>
    internal static void Shape(ReadOnlySpan<char> text, Action<char, int> draw)
    {
        for (var start = 0; start < text.Length;)
        {
            var length = text[start..].IndexOf('\n') is >= 0 and var found ? found : text.Length - start;
            if (IsNeeded(text.Slice(start, length)))
                ShapeLine(text.Slice(start, length), start, draw);
            else
                for (var i = start; i < start + length; i++)
                    draw(text[i], i);
            start += length;
            if (start < text.Length)
                draw('\n', start++);
        }
    }

    private static void ShapeLine(ReadOnlySpan<char> line, int start, Action<char, int> draw)
    {
        var letters = Join(line, start);
        var first = letters.Find(static l => l.Way is Way.Arabic or Way.Latin);
        var main = first.Way == Way.Arabic || RunsLeftwards(line) ? Way.Arabic : Way.Latin;
        // No typed line begins with a full stop. Such a sign ends a sentence that is drawn already, and stays with that.
        if (line.TrimStart(' ') is ['.' or '!' or '\u061F', ..] && IsForm(first.Character))
            for (var i = 0; letters[i] != first; i++)
                letters[i] = letters[i] with { Way = Way.Latin };
        Resolve(letters, main);

        // Runs follow the main way; letters inside a run follow their own, each with the marks that stand on it.
        var runs = Runs(letters);
        if (main == Way.Arabic)
            runs.Reverse();
        foreach (var run in runs)
        {
            if (run[0].Way != Way.Arabic)
            {
                foreach (var letter in run)
                    draw(letter.Character, letter.Source);
                continue;
            }
            var end = run.Count;
            foreach (var cluster in StringInfo.ParseCombiningCharacters(new([.. run.Select(static l => l.Character)])).Reverse())
            {
                foreach (var letter in run[cluster..end])
                    draw(Mirrored.IndexOf(letter.Character) is >= 0 and var side ? Mirrored[side ^ 1] : letter.Character, letter.Source);
                end = cluster;
            }
        }
    }

    /// <summary>Chooses the form of each letter and the direction of each character.</summary>
    private static List<Drawn> Join(ReadOnlySpan<char> line, int start)
    {
        var letters = new List<Drawn>(line.Length);
        var joined = false;
        for (var i = 0; i < line.Length; i++)
        {
            var c = line[i];
            if (IsMark(c))
            {
                letters.Add(new(c, start + i, letters is [.., var bearer] && bearer.Way == Way.Latin ? Way.Latin : Way.Arabic));
                continue;
            }
            if (c == Tatweel)
            {
                var isDrawn = line[..i].TrimEnd(Tatweel) is [.., var before] && IsForm(before) || line[i..].TrimStart(Tatweel) is [var after, ..] && IsForm(after);
                letters.Add(new(c, start + i, isDrawn ? Way.Latin : Way.Arabic));
                joined = true;
                continue;
            }
            if (!Forms.TryGetValue(c, out var forms))
            {
                // Words that are shaped already, Latin words and numbers keep their order.
                letters.Add(new(c, start + i, i > 0 && StaysBehind(c) ? letters[^1].Way
                    : char.IsDigit(c) ? Way.Number : char.IsLetter(c) ? Way.Latin : Way.Neutral));
                joined = false;
                continue;
            }

            var next = NextLetter(line, i + 1);
            var source = start + i;
            var marks = ReadOnlySpan<char>.Empty;
            if (c == Lam && next < line.Length && LamAlef(line[next]) is var pair and not '\0')
            {
                marks = line[(i + 1)..next];
                (forms, i) = ((pair, 2), next);
                next = line.Length;
            }
            var joinsNext = forms.Count == 4 && next < line.Length && (line[next] == Tatweel || Forms.GetValueOrDefault(line[next]).Count > 1);
            var joinsBefore = joined && forms.Count > 1;
            letters.Add(new((char)(forms.First + (joinsNext ? 2 : 0) + (joinsBefore ? 1 : 0)), source, Way.Arabic));
            // Marks between the two letters of a pair stand on the pair, as in أولًا.
            for (var k = 0; k < marks.Length; k++)
                letters.Add(new(marks[k], source + 1 + k, Way.Arabic));
            joined = joinsNext;
        }
        return letters;
    }

    // A sign between two words of one way runs with them, and one inside or beside a number belongs to it. Other signs
    // follow the sentence.
    private static void Resolve(List<Drawn> letters, Way main)
    {
        // A number behind a Latin word belongs to it, as in "Level 5".
        var word = main;
        for (var i = 0; i < letters.Count; i++)
            if (letters[i].Way == Way.Number && word == Way.Latin)
                letters[i] = letters[i] with { Way = Way.Latin };
            else if (letters[i].Way is Way.Latin or Way.Arabic)
                word = letters[i].Way;
        ResolveBrackets(letters, main);

        for (var i = 0; i < letters.Count; i++)
        {
            if (letters[i].Way != Way.Neutral)
                continue;
            var end = letters.FindIndex(i, static l => l.Way != Way.Neutral);
            var (before, after) = (i == 0 ? main : letters[i - 1].Way, end < 0 ? main : letters[end].Way);
            end = end < 0 ? letters.Count : end;
            var isInside = before == after && (before != Way.Number || (end == i + 1 && InsideNumbers.Contains(letters[i].Character)));
            for (var k = i; k < end; k++)
            {
                var isBeside = BesideNumbers.Contains(letters[k].Character)
                    && ((k == i && before == Way.Number) || (k == end - 1 && after == Way.Number));
                letters[k] = letters[k] with { Way = isInside ? before : isBeside ? Way.Number : main };
            }
            i = end - 1;
        }
    }

    // Both brackets of a pair run the same way: against the sentence only where all inside them and the word before them do.
    private static void ResolveBrackets(List<Drawn> letters, Way main)
    {
        for (var open = 0; open < letters.Count; open++)
        {
            var kind = Mirrored.IndexOf(letters[open].Character);
            var close = kind >= 0 && kind % 2 == 0 ? letters.FindIndex(open, l => l.Character == Mirrored[kind + 1]) : -1;
            if (close < 0)
                continue;
            var before = letters.FindLastIndex(open, static l => l.Way != Way.Neutral);
            var isAgainst = before >= 0 && letters[before..close].All(l => l.Way == Way.Neutral || l.Way == Way.Latin != (main == Way.Latin));
            var way = isAgainst == (main == Way.Arabic) ? Way.Latin : Way.Arabic;
            (letters[open], letters[close]) = (letters[open] with { Way = way }, letters[close] with { Way = way });
        }
    }

    private static List<List<Drawn>> Runs(List<Drawn> letters)
    {
        var parts = new List<List<Drawn>>();
        for (var i = 0; i < letters.Count; i++)
        {
            if (i == 0 || letters[i - 1].Way != letters[i].Way)
                parts.Add([]);
            parts[^1].Add(letters[i]);
        }
        return parts;
    }

    private static int NextLetter(ReadOnlySpan<char> line, int from)
    {
        while (from < line.Length && IsMark(line[from]))
            from++;
        return from;
    }

    /// <summary>Whether the character belongs to the one before it: accents of all scripts, and the sign that colours a heart.</summary>
    private static bool StaysBehind(char c) =>
        char.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;

    private static bool IsOtherLetter(char c) => char.IsLetter(c) && !IsForm(c) && c != Tatweel;
    private static bool IsMark(char c) => c is >= '\u064B' and <= '\u065F' or '\u0670';
    private static bool IsForm(char c) => c is >= '\uFB50' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC';

    /// <summary>Returns the one character for lam with this alef behind it, or '\0' for any other letter.</summary>
    private static char LamAlef(char alef) => alef switch
    {
        '\u0622' => '\uFEF5',
        '\u0623' => '\uFEF7',
        '\u0625' => '\uFEF9',
        '\u0627' => '\uFEFB',
        _ => '\0',
    };

    private static Dictionary<char, (char, int)> MakeForms()
    {
        var forms = new Dictionary<char, (char, int)>();
        var at = '\uFE80';
        // The digits say how many forms the letters from hamza on have: 1 joins no other letter, 2 only the one before it.
        Add('\u0621', "12222424244444222244444444");
        Add('\u0641', "4444444224");
        // Persian and Urdu letters that turn up in names.
        foreach (var (letter, first, count) in new[] { ('\u067E', '\uFB56', 4), ('\u0686', '\uFB7A', 4), ('\u0698', '\uFB8A', 2), ('\u06A9', '\uFB8E', 4), ('\u06AF', '\uFB92', 4), ('\u06CC', '\uFBFC', 4) })
            forms[letter] = (first, count);
        return forms;

        void Add(char letter, string counts)
        {
            foreach (var count in counts)
            {
                forms[letter++] = (at, count - '0');
                at += (char)(count - '0');
            }
        }
    }
}

using System.Text;

namespace Velmoran.UI;

/// <summary>
/// Turns Arabic as it is typed into Arabic as it is drawn from left to right: each letter in the form that its
/// neighbours ask for, each line in the order in which it stands on screen. What was shaped before stays as it is.
/// </summary>
public static class ArabicShaping
{
    private const char Lam = '\u0644', Tatweel = '\u0640';
    private const string Mirrored = "()[]{}<>«»", Attached = "%+-$€£#";

    /// <summary>The forms of a letter lie side by side: alone, at the end, at the beginning, in the middle.</summary>
    private static readonly Dictionary<char, (char First, int Count)> Forms = MakeForms();

    private enum Way { Neutral, Left, Right }

    /// <summary>One character to draw, and the typed one it comes from.</summary>
    private readonly record struct Drawn(char Character, int Source, Way Way);

    /// <summary>Whether letters in the typed form are left.</summary>
    public static bool IsNeeded(ReadOnlySpan<char> text) => text.ContainsAnyInRange('\u0621', '\u064A') || text.ContainsAnyInRange('\u0671', '\u06D3');

    /// <summary>Whether most letters are Arabic ones in the order of drawing, so that the first word stands last.</summary>
    public static bool IsShaped(ReadOnlySpan<char> text)
    {
        var balance = 0;
        foreach (var c in text)
            balance += IsForm(c) ? 1 : char.IsLetter(c) ? -1 : 0;
        return balance > 0;
    }

    /// <summary>
    /// A text with tags is left to the component that shows it, which shapes after it has read them: turned round,
    /// they would no longer enclose the same words.
    /// </summary>
    public static string Shape(string text)
    {
        if (!IsNeeded(text) || (text.IndexOf('<') is >= 0 and var tag && text.IndexOf('>', tag) >= 0))
            return text;
        var shaped = new StringBuilder(text.Length);
        Shape(text, (character, _) => shaped.Append(character));
        return shaped.ToString();
    }

    /// <summary>Gives out each character to draw with the index of the typed one whose style it keeps.</summary>
    internal static void Shape(ReadOnlySpan<char> text, Action<char, int> draw)
    {
        for (var start = 0; start < text.Length;)
        {
            var length = text[start..].IndexOf('\n') is >= 0 and var found ? found : text.Length - start;
            ShapeLine(text.Slice(start, length), start, draw);
            start += length;
            if (start < text.Length)
                draw('\n', start++);
        }
    }

    private static void ShapeLine(ReadOnlySpan<char> line, int start, Action<char, int> draw)
    {
        var letters = Join(line, start);
        var main = Way.Left;
        foreach (var letter in letters)
            if (letter.Way == Way.Right || IsForm(letter.Character) || char.IsLetter(letter.Character))
            {
                main = letter.Way == Way.Right || IsForm(letter.Character) ? Way.Right : Way.Left;
                break;
            }
        Resolve(letters, main);

        // Runs follow the main way; letters inside a run follow their own, each with the marks that stand on it.
        var runs = Split(letters, static (before, after) => before.Way != after.Way);
        if (main == Way.Right)
            runs.Reverse();
        foreach (var run in runs)
        {
            if (run[0].Way == Way.Left)
            {
                foreach (var letter in run)
                    draw(letter.Character, letter.Source);
                continue;
            }
            var clusters = Split(run, static (_, after) => !IsMark(after.Character));
            clusters.Reverse();
            foreach (var letter in clusters.SelectMany(c => c))
                draw(Mirrored.IndexOf(letter.Character) is >= 0 and var side ? Mirrored[side ^ 1] : letter.Character, letter.Source);
        }
    }

    /// <summary>Chooses the forms, and says which way each character runs.</summary>
    private static List<Drawn> Join(ReadOnlySpan<char> line, int start)
    {
        var letters = new List<Drawn>(line.Length);
        var joined = false;
        for (var i = 0; i < line.Length; i++)
        {
            var c = line[i];
            if (IsMark(c))
            {
                letters.Add(new(c, start + i, Way.Right));
                continue;
            }
            if (c == Tatweel)
            {
                letters.Add(new(c, start + i, Way.Right));
                joined = true;
                continue;
            }
            if (!Forms.TryGetValue(c, out var forms))
            {
                // Drawn words, Latin ones and numbers keep their order.
                letters.Add(new(c, start + i, char.IsLetterOrDigit(c) || char.IsSurrogate(c) ? Way.Left : Way.Neutral));
                joined = false;
                continue;
            }

            var next = NextLetter(line, i + 1);
            var source = start + i;
            if (c == Lam && next < line.Length && LamAlef(line[next]) is var pair and not '\0')
            {
                (forms, i) = ((pair, 2), next);
                next = line.Length;
            }
            var joinsNext = forms.Count == 4 && next < line.Length && (line[next] == Tatweel || Forms.GetValueOrDefault(line[next]).Count > 1);
            var joinsBefore = joined && forms.Count > 1;
            letters.Add(new((char)(forms.First + (joinsNext ? 2 : 0) + (joinsBefore ? 1 : 0)), source, Way.Right));
            joined = joinsNext;
        }
        return letters;
    }

    // A sign between two words of one way runs with them, and one at a number belongs to it.
    private static void Resolve(List<Drawn> letters, Way main)
    {
        var before = main;
        for (var i = 0; i < letters.Count; i++)
        {
            if (letters[i].Way == Way.Neutral)
            {
                var end = letters.FindIndex(i, static l => l.Way != Way.Neutral);
                var after = end < 0 ? main : letters[end].Way;
                end = end < 0 ? letters.Count : end;
                for (var k = i; k < end; k++)
                {
                    var touchesNumber = (k > 0 && char.IsAsciiDigit(letters[k - 1].Character)) || (k + 1 < letters.Count && char.IsAsciiDigit(letters[k + 1].Character));
                    letters[k] = letters[k] with { Way = before == after ? before : touchesNumber && Attached.Contains(letters[k].Character) ? Way.Left : main };
                }
                i = end - 1;
            }
            before = letters[i].Way;
        }
    }

    private static List<List<Drawn>> Split(List<Drawn> letters, Func<Drawn, Drawn, bool> isBorder)
    {
        var parts = new List<List<Drawn>>();
        for (var i = 0; i < letters.Count; i++)
        {
            if (i == 0 || isBorder(letters[i - 1], letters[i]))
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

    private static bool IsMark(char c) => c is >= '\u064B' and <= '\u065F' or '\u0670';
    private static bool IsForm(char c) => c is >= '\uFB50' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC';

    /// <summary>These two letters are always written as one.</summary>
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
        // How many forms the letters from hamza on have: 1 joins nobody, 2 only the one before it.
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

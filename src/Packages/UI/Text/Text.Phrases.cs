using System.Buffers;

namespace Velmoran.UI;

// Breaks lines between phrases. Chinese and Japanese may break between almost any two characters, and Arabic words are short. There, lines that take
// all they can hold would tear words apart, or leave a single one for the last line. Texts with even lines are broken in this way, too.
partial class Text
{
    private const string EndOfPhrase = "、。，．！？：；…」』）】〉》”,.!?:،؛؟।";
    private const string EndOfSentence = ".!?؟।";
    private const string BeginningOfPhrase = "「『（【〈《“";
    private const string Particles = "はがにでとのもへやて";
    private const char EndOfCyrillic = '\u0530';
    private const int LongestShortWord = 3;

    /// <summary>A sentence should not begin within this many characters before the end of a line.</summary>
    private const int ShortBeginning = 8;
    private const string EndOfQuotation = "」』）】〉》";

    /// <summary>Hindi words that belong to the word before them.</summary>
    private static readonly string[] Followers = ["पर", "में", "से", "को", "का", "के", "की", "ने", "तक", "भी", "ही", "तो", "है", "हैं", "करें", "करो", "करके"];

    /// <summary>Hiragana after which the reader may pause. Other endings, as in 新しい, belong to the word that follows.</summary>
    private const string Pauses = "はがにでともへて";

    /// <summary>Hiragana that are the inside of a compound verb when they stand between two kanji, such as 受け取る.</summary>
    private const string InsideVerbs = "いきしちにみりけせてねめれえっげべ";

    /// <summary>The cost of a break inside a word. For comparison, the end of a sentence costs nothing, and a line of half the width 0.25.</summary>
    private const float InsideWord = 1;

    /// <summary>The share of the usual cost of a short line that the last line has, where words have spaces.</summary>
    private const float LastLine = 0.8f;

    /// <summary>The cost of a last line that has only one word.</summary>
    private const float LonelyWord = 0.15f;

    private static bool IsHiragana(char c) => c is >= '\u3041' and <= '\u309F';
    private static bool IsHan(char c) => c is >= '\u3400' and <= '\u9FFF' or '々';

    /// <summary>Breaks each paragraph that needs it anew, into as many lines as before, or one more where that spares a word.</summary>
    private void BreakAtPhrases(ReadOnlySpan<char> text, Span<Break> breaks)
    {
        for (var start = 0; start < text.Length;)
        {
            var end = text[start..].IndexOf('\n') is >= 0 and var found ? start + found : text.Length;
            var lines = end - start - breaks[start..end].Count(Break.None) + 1;
            if (lines > 1 && (_evenLines || ArabicShaping.RunsLeftwards(text[start..end]) || HasWide(text[start..end])))
            {
                var plans = ArrayPool<(float Cost, int End)>.Shared.Rent((lines + 1) * (end - start + 1));
                PlanLines(text, start, end, lines + 1, plans);
                var cost = TakePlan(text, breaks, start, end, lines, plans);
                if (cost >= InsideWord && (TakePlan(text, breaks, start, end, lines + 1, plans) >= cost || HeightOf(text, breaks, FactorSize) > _boundary.Y * Slack))
                    TakePlan(text, breaks, start, end, lines, plans);
                ArrayPool<(float, int)>.Shared.Return(plans);
            }
            start = end + 1;
        }
    }

    /// <summary>
    /// Finds the least cost of the rest of a paragraph and where the next line then ends, for each place in the order of reading and each number of
    /// lines that may still follow.
    /// </summary>
    private void PlanLines(ReadOnlySpan<char> text, int start, int end, int lines, Span<(float Cost, int End)> plans)
    {
        var length = end - start + 1;
        var limit = _boundary.X / FactorSize * Slack;
        var hasSpaces = !HasWide(text[start..end]);
        for (var more = 0; more < lines; more++)
            for (var first = start; first <= end; first++)
            {
                ref var plan = ref plans[more * length + first - start];
                plan = (float.PositiveInfinity, end);
                var width = 0f;
                var isLonely = hasSpaces;
                for (var step = first; step < end && width <= limit; step++)
                {
                    isLonely &= text[_order[step]] != ' ';
                    if (more > 0 && step > first && BreakAt(text, step) is var kind and not Break.None)
                    {
                        var next = kind == Break.AtSpace ? step + 1 : step;
                        var cost = Unevenness(width) + CostOfBreak(text, step) + plans[(more - 1) * length + next - start].Cost;
                        if (cost < plan.Cost)
                            plan = (cost, step);
                    }
                    width += _shown[_order[step]].Advance(_characterSpacing, _quality);
                }
                if (more == 0 && first < end && width <= limit)
                    plan.Cost = Unevenness(width) * (hasSpaces ? LastLine : 1) + (isLonely ? LonelyWord : 0);
            }

        float Unevenness(float width) => (1 - width / limit) * (1 - width / limit);
    }

    /// <summary>Takes over the breaks of the plan with that many lines and returns its cost. If there is none, the breaks stay.</summary>
    private float TakePlan(ReadOnlySpan<char> text, Span<Break> breaks, int start, int end, int lines, ReadOnlySpan<(float Cost, int End)> plans)
    {
        var length = end - start + 1;
        var cost = plans[(lines - 1) * length].Cost;
        if (float.IsInfinity(cost))
            return cost;
        breaks[start..end].Clear();
        for (var (more, first) = (lines - 1, start); more > 0; more--)
        {
            var step = plans[more * length + first - start].End;
            var kind = breaks[_order[step]] = BreakAt(text, step);
            first = kind == Break.AtSpace ? step + 1 : step;
        }
        return cost;
    }

    private Break BreakAt(ReadOnlySpan<char> text, int step)
    {
        var i = _order[step];
        if (IsSpace(text, i))
            return Break.AtSpace;
        return i == step && IsGap(text[i - 1], text[i]) && !_shown[i].IsJoined ? Break.Before : Break.None;
    }

    private float CostOfBreak(ReadOnlySpan<char> text, int step)
    {
        var (before, after) = (text[_order[step - 1]], text[_order[step]]);
        // A particle belongs to the quotation before it.
        if (IsHiragana(after) && EndOfQuotation.Contains(before))
            return InsideWord;
        if (EndOfPhrase.Contains(before) || BeginningOfPhrase.Contains(after))
            return 0;
        if (after == ' ')
            return BeginsSentence(text, step) ? 0.3f : LeansOnNext(text, step) || LeansOnPrevious(text[(_order[step] + 1)..]) ? 0.2f : 0.1f;
        if (before == 'を')
            return 0.1f;
        // The character belongs to the number before it, as in 3つ目 (the third).
        if (after == '目')
            return InsideWord;
        if (IsHiragana(after))
            return EndsWithParticle(text[..step]) ? 0.3f : InsideWord;
        if (IsHiragana(before))
            return before is 'お' or 'ご' || (step > 1 && IsHan(after) && IsHan(text[step - 2]) && InsideVerbs.Contains(before)) ? InsideWord : Pauses.Contains(before) ? 0.1f : 0.2f;
        // A break between a word in kanji and one in another script costs less. Chinese has nothing but kanji, so all its breaks cost the same.
        return IsHan(before) != IsHan(after) && !char.IsDigit(before) ? 0.4f : InsideWord;
    }

    private bool BeginsSentence(ReadOnlySpan<char> text, int space)
    {
        for (var first = space - 1; first > 1 && space - first <= ShortBeginning; first--)
            if (text[_order[first - 1]] == ' ' && EndOfSentence.Contains(text[_order[first - 2]]))
                return true;
        return false;
    }

    // Whether the word before a space belongs to the one behind it: a short word such as "of", "per" or "з", or a number with what is counted, or
    // with "level".
    private bool LeansOnNext(ReadOnlySpan<char> text, int space)
    {
        if (char.IsAsciiDigit(text[_order[space - 1]]) || (space + 1 < text.Length && char.IsAsciiDigit(text[_order[space + 1]])))
            return true;
        var length = 0;
        for (; space - length > 0 && text[_order[space - length - 1]] is not (' ' or '\n') and var letter; length++)
            if (length == LongestShortWord || !char.IsLetter(letter) || letter >= EndOfCyrillic)
                return false;
        return length > 0;
    }

    private static bool LeansOnPrevious(ReadOnlySpan<char> rest)
    {
        if (rest is not [>= '\u0900' and < '\u0980', ..])
            return false;
        var word = rest.IndexOfAny(' ', '\n') is >= 0 and var length ? rest[..length] : rest;
        foreach (var follower in Followers)
            if (word.TrimEnd(EndOfPhrase).SequenceEqual(follower))
                return true;
        return false;
    }

    // Whether the text ends with a particle. Behind other hiragana some are rather the middle of a word: the で of までに, the も of もの.
    private static bool EndsWithParticle(ReadOnlySpan<char> text) =>
        Particles.Contains(text[^1]) && !(text[^1] is 'で' or 'も' or 'て' && text.Length > 1 && IsHiragana(text[^2]) && !Particles.Contains(text[^2]));

    private static bool HasWide(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
            if (IsWide(c))
                return true;
        return false;
    }
}

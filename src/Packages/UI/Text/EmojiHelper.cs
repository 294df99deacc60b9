using System.Globalization;
using System.Text;

namespace Velmoran.UI;

/// <summary>Finds where an emoji begins and which characters belong to it.</summary>
public static class EmojiHelper
{
    /// <summary>Joins two emoji into one, such as the members of a family.</summary>
    public const int Zwj = 0x200D;
    /// <summary>Asks for the coloured form of a character.</summary>
    public const int Vs16 = 0xFE0F;
    public const int KeyCap = 0x20E3;

    public static bool IsSkinTone(int codePoint) => codePoint is >= 0x1F3FB and <= 0x1F3FF;

    /// <summary>Whether the character is half of a flag.</summary>
    public static bool IsFlag(int codePoint) => codePoint is >= 0x1F1E6 and <= 0x1F1FF;

    public static bool IsEmoji(ReadOnlySpan<char> text, int index)
    {
        if (Rune.DecodeFromUtf16(text[index..], out var rune, out _) != System.Buffers.OperationStatus.Done)
            return false;
        if (rune.Value is >= '0' and <= '9' or '*' or '#')
            return index + 1 < text.Length && text[index + 1] == Vs16;
        return rune.Value is >= 0x1D000 and <= 0x1F77F or >= 0x1F900 and <= 0x1F9FF or >= 0x2190 and <= 0x21AA
            or >= 0x2310 and <= 0x2CBF or >= 0x3297 and <= 0x3299 or >= 0xFE00 and <= 0xFE0F;
    }

    /// <summary>Returns all characters of the emoji that begins at the given place.</summary>
    public static ReadOnlySpan<char> GetFirstEmoji(ReadOnlySpan<char> text, int index)
    {
        var rest = text[index..];
        var length = 0;
        var closed = false;
        while (length < rest.Length)
        {
            var (first, step) = NextElement(rest[length..]);
            if (closed && first is not (KeyCap or Zwj))
                break;
            length += step;
            var joins = first is Zwj or KeyCap;
            if (length == rest.Length)
                break;

            var (next, nextStep) = NextElement(rest[length..]);
            // The second half of a flag belongs to a first half only, not to the emoji before the flag.
            var isFlag = IsFlag(next) && IsFlag(first);
            if (IsSkinTone(next) || next is Zwj or Vs16 || isFlag)
            {
                length += nextStep;
                closed = next != Zwj;
            }
            else if (joins)
                closed = false;
            else
                break;
        }
        return rest[..length];
    }

    // Reads a character with the marks that stand on it. A mark or a control character without one stands alone.
    private static (int First, int Length) NextElement(ReadOnlySpan<char> text)
    {
        if (Rune.DecodeFromUtf16(text, out var first, out var length) != System.Buffers.OperationStatus.Done)
            return (text[0], 1);
        if (IsMark(first) || Rune.GetUnicodeCategory(first) is UnicodeCategory.Format or UnicodeCategory.Control or UnicodeCategory.OtherNotAssigned)
            return (first.Value, length);
        while (Rune.DecodeFromUtf16(text[length..], out var mark, out var step) == System.Buffers.OperationStatus.Done && IsMark(mark))
            length += step;
        return (first.Value, length);
    }

    private static bool IsMark(Rune rune) =>
        Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;
}

using Lumora.Data;

namespace Lumora.Merge;

// The size of the boards. It is the same for all of them, and is needed long before a grid is on screen.
public partial class MergeGrid
{
    public const int MinGridHeight = 9;
    public const int MaxGridHeight = 18;

    private static (bool IsSmall, bool HasSecond)? _fixedSize;

    public static bool IsSmallField => _fixedSize?.IsSmall ?? ConstantsConfig.IsSmallFieldEnabled;
    public static bool HasSecondField => _fixedSize?.HasSecond ?? ConstantsConfig.EnableSecondField;
    public static int CurrentGridWidth => IsSmallField ? 6 : 7;
    public static int CurrentGridHeight => IsSmallField ? 7 : HasSecondField ? MaxGridHeight : MinGridHeight;

    /// <summary>The first row below the gap between the two halves of the board, which there is when the second field is switched on.</summary>
    private static int SplitRow => IsSmallField ? 3 : MinGridHeight;

    /// <summary>Fixes the board's size until the game ends, even if the settings change, because saves are fitted to it while loading.</summary>
    public static void FixSize() => _fixedSize = (IsSmallField, HasSecondField);
}

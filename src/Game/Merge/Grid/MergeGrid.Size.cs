using Lumora.Data;

namespace Lumora.Merge;

// The size is asked for long before a grid is on screen, and is the same for every board.
public partial class MergeGrid
{
    public const int MinGridHeight = 9;
    public const int MaxGridHeight = 18;

    private static (bool IsSmall, bool HasSecond)? _fixedSize;

    public static bool IsSmallField => _fixedSize?.IsSmall ?? ConstantsConfig.IsSmallFieldEnabled;
    public static bool HasSecondField => _fixedSize?.HasSecond ?? ConstantsConfig.EnableSecondField;
    public static int CurrentGridWidth => IsSmallField ? 6 : 7;
    public static int CurrentGridHeight => IsSmallField ? 7 : HasSecondField ? MaxGridHeight : MinGridHeight;

    /// <summary>With the second field a gap lies above this row, also on the small field.</summary>
    private static int SplitRow => IsSmallField ? 3 : MinGridHeight;

    /// <summary>The save is fitted to the size while loading, so a later change of the settings waits for the next start.</summary>
    public static void FixSize() => _fixedSize = (IsSmallField, HasSecondField);
}

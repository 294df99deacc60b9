using Lumora.Data;

namespace Lumora.Merge;

// The size is asked for long before a grid is on screen, and is the same for every board.
public partial class MergeGrid
{
    public const int MinGridHeight = 9;
    public const int MaxGridHeight = 18;

    public static int CurrentGridWidth => ConstantsConfig.IsSmallFieldEnabled ? 6 : 7;
    public static int CurrentGridHeight => ConstantsConfig.IsSmallFieldEnabled ? 7 : ConstantsConfig.EnableSecondField ? MaxGridHeight : MinGridHeight;
}

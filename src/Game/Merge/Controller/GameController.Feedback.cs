using Lumora.Localization;

namespace Lumora.Merge;

// What the board says when something does not fit.
public sealed partial class GameController
{
    /// <summary>Something found no free cell.</summary>
    public event Action? BoardFilled;
    public static event Action? BoardFilledStatic;

    public void NoEmptyCells(Vector3 position)
    {
        Refuse(Texts.Page.Merge.BoardFull, position with { Z = position.Z - 8 });
        BoardFilled.Raise();
        BoardFilledStatic.Raise();
    }

    /// <summary>Says why a tap did nothing: with words at its place in the world, a sound and a buzz.</summary>
    public void Refuse(string reason, Vector3 position)
    {
        Sounds.Merge.board_full.PlaySound();
        MergePopupLabelVFX.Show(reason, position, Object.Layer);
        HapticType.Failure.Vibrate();
    }
}

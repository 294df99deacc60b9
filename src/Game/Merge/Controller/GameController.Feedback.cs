using Lumora.Events;
using Lumora.Localization;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Merge;

// What the board says when something does not fit, and when something special has come.
public sealed partial class GameController
{
    /// <summary>The highest weights, in a generator's list, that get the label.</summary>
    private const int VeryRareWeight = 10, RareWeight = 20;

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

    /// <summary>A tap has found no energy.</summary>
    public void AskForEnergy()
    {
        Analytics.TrackNotEnoughEnergy();
        HapticType.Failure.Vibrate();
        // Where nothing vibrates, a popup that stays away would leave the tap without any answer.
        if (TutorialController.IsEnergyPopupAvailable || MergeDataManager.EnergyController.CanBePurchased)
            OfferEnergy();
    }

    public static void SpawnRarityVfx(int weight, Vector3 cellPosition)
    {
        if (weight <= RareWeight)
            ShowRarity(weight <= VeryRareWeight ? RarityFloatingMessage.RarityType.VeryRare : RarityFloatingMessage.RarityType.Rare, cellPosition);
    }

    public static void ShowNewTokenVfx(BaseToken token) => ShowRarity(RarityFloatingMessage.RarityType.New, token.Transform.Position);

    public static void ShowRarity(RarityFloatingMessage.RarityType type, Vector3 position) =>
        MergeVFXPool.Get<RarityFloatingMessage>(MergeVFX.RarityLabel)?.Show(type, position + new Vector3(0, -1.1f, TokenWrapper.DragZPosition - 3));

    internal static void OfferEnergy()
    {
        // Of an event that is over she can use none.
        if (GameService.CurrentGameContainer.IsMain || AdditionalGridEventDataManager.IsEventRunning)
            PopupManager.Open<MoreEnergyPopup>(new() { Rejected = static () => Sounds.Merge.board_full.PlaySound() }, closeLast: false);
        else
            Sounds.Merge.board_full.PlaySound();
    }
}

using Lumora.Events;
using Lumora.Localization;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Merge;

// How the board answers when something does not fit, and when something special has appeared.
public sealed partial class GameController
{
    /// <summary>The highest weight in a generator's list of products at which a product is labelled as very rare.</summary>
    private const int VeryRareWeight = 10;
    /// <summary>The highest weight in a generator's list of products at which a product is labelled as rare.</summary>
    private const int RareWeight = 20;

    /// <summary>Raised when something should have appeared on the board, but there was no free cell for it.</summary>
    public event Action? BoardFilled;
    public static event Action? BoardFilledStatic;

    public void NoEmptyCells(Vector3 position)
    {
        Refuse(Texts.Page.Merge.BoardFull, position with { Z = position.Z - 8 });
        BoardFilled.Raise();
        BoardFilledStatic.Raise();
    }

    /// <summary>Tells the player why a tap did nothing, with a text at a place in the world, a sound and a vibration.</summary>
    public void Refuse(string reason, Vector3 position)
    {
        Sounds.Merge.board_full.PlaySound();
        MergePopupLabelVFX.Show(reason, position, Object.Layer);
        HapticType.Failure.Vibrate();
    }

    /// <summary>Answers a tap for which there is no energy, and offers some.</summary>
    public void AskForEnergy()
    {
        Analytics.TrackNotEnoughEnergy();
        HapticType.Failure.Vibrate();
        // On a device that does not vibrate, the tap would have no answer at all without this popup.
        if (TutorialController.IsEnergyPopupAvailable || MergeDataManager.EnergyController.CanBePurchased)
            OfferEnergy();
    }

    public static void SpawnRarityVfx(int weight, Vector3 cellPosition)
    {
        if (weight <= RareWeight)
            ShowRarity(weight <= VeryRareWeight ? RarityFloatingMessage.RarityType.VeryRare : RarityFloatingMessage.RarityType.Rare, cellPosition);
    }

    public static void ShowNewTokenVfx(BaseToken token) => ShowRarity(RarityFloatingMessage.RarityType.New, token.Transform.Position);

    public static void ShowRarity(RarityFloatingMessage.RarityType type, Vector3 position)
    {
        var place = GameService.CurrentGameContainer.GameController!.Grid.ListView.NearestInView(position);
        MergeVFXPool.Get<RarityFloatingMessage>(MergeVFX.RarityLabel)?.Show(type, place + new Vector3(0, -1.1f, TokenWrapper.DragZPosition - 3));
    }

    internal static void OfferEnergy()
    {
        // The player can no longer use the energy of an event that is over.
        if (GameService.CurrentGameContainer.IsMain || AdditionalGridEventDataManager.IsEventRunning)
            PopupManager.Open<MoreEnergyPopup>(new() { Rejected = static () => Sounds.Merge.board_full.PlaySound() }, closeLast: false);
        else
            Sounds.Merge.board_full.PlaySound();
    }
}

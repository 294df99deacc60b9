namespace Lumora.Events;

/// <summary>Tells her place, and pays for it. Every way out takes the prize.</summary>
public sealed class MergeCatchEventSeasonEndPopup : MergeCatchEventPopup<MergeCatchEventSeasonEndPopupContent>
{
    public override void BackPressed()
    {
        if (ViewState == ViewState.Opened)
            MergeCatchEventManager.TakeLeaderboardReward();
        base.BackPressed();
    }

    protected override Task<MergeCatchEventSeasonEndPopupContent> Load(MergeCatchEventContent content) => content.GetSeasonEndPopupContent(Transform);
}

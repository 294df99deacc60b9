namespace Lumora.Events;

/// <summary>Shows the player's place in the last butterfly event. The button that pays the prize is the only way to close it.</summary>
public sealed class MergeCatchEventSeasonEndPopup : MergeCatchEventPopup<MergeCatchEventSeasonEndPopupContent>
{
    public BaseButton Button => Content.Button;

    protected override Task<MergeCatchEventSeasonEndPopupContent> Load(MergeCatchEventContent content) => content.GetSeasonEndPopupContent(Transform);

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        Content.ButtonClicked += OnButtonClicked;
    }

    private void OnButtonClicked()
    {
        MergeCatchEventManager.TakeLeaderboardReward();
        Close();
    }
}

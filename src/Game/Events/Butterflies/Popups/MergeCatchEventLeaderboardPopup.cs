using Lumora.Meta;

namespace Lumora.Events;

/// <summary>The leaderboard of the butterfly event, with the player among the neighbours.</summary>
public sealed class MergeCatchEventLeaderboardPopup : MergeCatchEventPopup<MergeCatchEventLeaderboardPopupContent>
{
    public PlayerLeaderboardView? GetTopPlayerView(int index) => Content.GetTopPlayerView(index);
    public PlayerLeaderboardView? GetCurrentPlayerView() => Content.GetCurrentPlayerView();

    protected override Task<MergeCatchEventLeaderboardPopupContent> Load(MergeCatchEventContent content) => content.GetLeaderboardPopupContent(Transform);

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        Content.InfoClicked += static () => PopupManager.Open<FlowPopup>(
            new FlowPopup.Param { FlowType = MergeCatchEventManager.CurrentContent!.FlowType, IsUserCaused = true }, closeLast: false);
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        // The next run waits until this popup has closed.
        CloseAnimationComplete += MergeCatchEventManager.SetUpNext;
    }
}

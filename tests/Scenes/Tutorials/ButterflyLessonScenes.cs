using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Tutorials;
using Velmoran.AssetManagement;

namespace Lumora.Scenes;

/// <summary>A lesson that begins with an event's invitation. The main page opens once the event is ready for that.</summary>
public abstract class InvitationScene(TutorialId lesson, Func<bool> isReady) : HomeLessonScene(lesson)
{
    protected override void Open() => OpenWhenReady().Forget();

    private async Task OpenWhenReady()
    {
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        await Wait.Until(isReady, Game.Running);
        base.Open();
    }
}

/// <summary>The player's first Butterfly Count: from the invitation on the main page to a butterfly on the board.</summary>
public sealed class ButterflyLessonScene() : InvitationScene(TutorialId.ButterflyEvent, static () => MergeCatchEventManager.ShowStartPopup)
{
    protected override void Prepare()
    {
        foreach (var area in TokensConfig.Lockers)
            GameService.MainGameContainer.MergeDataManager.UnlockGrid(area.Room, from i in Enumerable.Range(area.Column, area.Width) from j in Enumerable.Range(area.Row, area.Height) select (i, j));
        // The last row is out of view.
        TrialBoard.Save(["c1 . . . . . .", "M4 . . . . . .", .. Enumerable.Repeat(".", 10), "c2 c3 . . p4 . ."]);
        TrialFeatures.Unlock(FeatureNames.MergeCatchEvent);
    }

    public override async Task Play(Player player)
    {
        await base.Play(player);
        await Wait.Until(static () => BasePopup.IsStackEmpty && BasePage.IsOpened<MergePage>(), Game.Running);
        Expect(MergeCatchEventManager.ButterflyViewsMap.Keys.All(static token => GameService.MainGameContainer.GameController!.At(token.I, token.J).DragElement.CanDrag), "things that can be dragged again");
    }
}

/// <summary>The lesson about the butterflies' table, when the player reaches the first step of the road.</summary>
public sealed class ButterflyTableLessonScene() : BoardLessonScene(TutorialId.ButterflyEventLeaderboard)
{
    protected internal override void LayOut()
    {
        TrialOrders.Generator.DestroyAllSlots();
        foreach (var order in (string[])["c4 p5", "p3 c6", "c5 c5", "p4"])
            TrialOrders.Add(order);
        LayOut("", "c1 p1 . c3 c3 . [c2]", "M4 . . c1 . [p1] [c1]", ". . . . a2 . .");
        TrialFeatures.Unlock(FeatureNames.MergeCatchEvent);
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        MergeCatchEventManager.OnStartPopupShown();
    }

    protected override async Task Begin(Player player)
    {
        await Wait.Until(static () => MergeCatchEventManager.IsRunning, Game.Running);
        foreach (var (i, neighbour) in MergeCatchEventDataManager.LeaderboardBotsData.Index())
            neighbour.CurrentScore = 5 * i;
        MergeCatchEventManager.CountDebug(MergeCatchEventManager.CurrentConfig!.GetTrophyRoadLevelConfig(0)!.CurrencyThreshold - 1);
        await Wait.Seconds(0.5, Game.Running);
        await player.DragCell((3, 0), (4, 0));
    }

    protected override bool IsAsTaught => BasePopup.Top is MergeCatchEventLeaderboardPopup && PlayerDataManager.Name is { Length: > 0 } && Board.GetMechanics<TasksMechanics>()!.MergeCatchEventTaskSlot is not null;
}

/// <summary>The lesson about the cup, in the player's first season.</summary>
public sealed class CupLessonScene() : InvitationScene(TutorialId.ChampionsCupEvent, static () => ChampionsCupEventManager.IsRunning)
{
    protected override void Prepare()
    {
        Player.SetDate(TrialCup.Wednesday);
        TrialCup.Open();
    }

    public override async Task Play(Player player)
    {
        await base.Play(player);
        Expect(BasePopup.Top is ChampionsCupEventLeaderboardPopup && PlayerDataManager.Name is { Length: > 0 }, "the table, with the player's name");
    }
}

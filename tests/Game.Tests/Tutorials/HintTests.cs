using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>The hints for an idle player on the real board, and with popups before it.</summary>
public class HintTests : PlayedGameTest
{
    private static TutorialHandView? Hand => TrialHints.Hand;
    private static GameController Board => GameService.CurrentGameContainer.GameController!;

    /// <summary>The cells of the pair that is shown, or the name of what the hand points at.</summary>
    private static string Hint => MergeHintController.TokenA is { } from ? $"{from.Index} {MergeHintController.TokenB!.Index}{(Hand == null ? "" : " by hand")}"
        : Hand?.PointTarget!.Object.Get<TokenWrapper>() is { } token ? $"{token.Index}"
        : Hand?.PointTarget!.Name.Replace("(Clone)", "") ?? "none";

    [Test]
    public void AnyTouchRemovesTheHintAndLettingGoStartsTheTimeAgain() => Run.Play(async () =>
    {
        await Begin("c1 . c1");
        await Rest(5);
        Assert.That(Hint, Does.Contain("by hand"));
        var place = new Vector2(Screen.Width / 2f, 5);
        Input.Feed(new(PointerPhase.Down, 0, 0, place, false));
        await Wait.Frames(2, Game.Running);
        Assert.That(Hint, Is.EqualTo("none"));
        await Rest(6);
        Assert.That(Hint, Is.EqualTo("none"), "a finger that stays is no idle one");
        Input.Feed(new(PointerPhase.Up, 0, 0, place, false));
        await Rest(3.8);
        Assert.That(Hint, Is.EqualTo("none"));
        await Rest(0.5);

        var (from, to) = (MergeHintController.TokenA!.Index, MergeHintController.TokenB!.Index);
        await Player.DragCell(from, to);
        Assert.That(Board.Row(0).Trim('.', ' '), Is.EqualTo("c2"), "what is shown works");
        Assert.That(Hint, Is.EqualTo("none"));
    }, limit: 300);

    [Test]
    public void WhatComesBeforeTheBoardTakesItsHintsAwayUntilItHasGone() => Run.Play(async () =>
    {
        await Begin("c1 . c1");
        await Rest(5);
        BasePopup.Open<SettingsPopup>();
        await Rest(6);
        Assert.That(Hint, Is.EqualTo("none"));
        BasePopup.CloseLast();
        await Rest(5.5);
        Assert.That(Hint, Does.Contain("by hand"));

        SetTime(1);
        var lesson = TrialLessons.Begin(TutorialId.Decor);
        await Rest(1.3);
        Assert.That(Hint, Is.EqualTo("none"));
        SoftTutorialManager.ForceStartForCurrentView();
        await Rest(1.3);
        Assert.That(Hint, Does.Contain("by hand"), "the lesson has asked for it");
        SoftTutorialManager.Interrupt();
        lesson.End();
        await Rest(0.8);
        Assert.That(Hint, Is.EqualTo("none"));
        await Rest(0.5);
        Assert.That(Hint, Does.Contain("by hand"));
    }, limit: 300);

    [Test]
    public void AfterTheFirstLessonTheHintsBegin() => Run.Play(async () =>
    {
        await Begin("c1 . c1");
        SetTime(1);
        var lesson = TrialLessons.Begin(TutorialId.Merge);
        TutorialHighLight.ResetCameraLayer();
        SoftTutorialManager.Stop();
        SoftTutorialManager.ForceStartForCurrentPage();
        await Rest(1.5);
        Assert.That(Hint, Is.EqualTo("none"));
        lesson.End();
        await Rest(1.5);
        Assert.That(Hint, Does.Contain("by hand"));
    }, limit: 300);

    [Test]
    public void WhoKnowsTheGameSeesOnlyAPairAndLater() => Run.Play(async () =>
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.MergeSoftTutorialHide);
        await Begin("c1 . c1");
        await Rest(14.5);
        Assert.That(Hint, Is.EqualTo("none"));
        await Rest(1);
        Assert.That(Hint, Is.EqualTo("(0, 0) (2, 0)").Or.EqualTo("(2, 0) (0, 0)"));
    }, limit: 300);

    [Test]
    public void TheHandIsNotLostWithWhatItPointsAt() => Run.Play(async () =>
    {
        await Begin("c1 . CoffeeMachine4");
        await Rest(5);
        var (hand, machine) = (Hand!, Board.At(2, 0));
        Assert.That(hand.Object.Layer, Is.EqualTo(machine.Object.Layer));
        Board.Grid.Remove(machine);
        await Rest(0.5);
        Assert.That((hand != null, hand!.Object.ActiveSelf, Hint), Is.EqualTo((true, false, "none")));
        Board.Grid.Spawn(4, 4, TokensConfig.GetConfig(TokenType.CoffeeMachine, 4), showAnimation: false);
        await Rest(5.5);
        Assert.That((Hint, Hand), Is.EqualTo(("(4, 4)", hand)));
    }, limit: 300);

    [Test]
    public void TheRemoteTimesApplyAtOnceAndAnUnreadableTextChangesNothing() => Run.Play(async () =>
    {
        await Begin("c1 . c1");
        var board = new MergePageSoftTutorial<MergePage>();
        Assert.That((SoftTutorialConfig.GetDelay(board), SoftTutorialConfig.GetDelay(new ChoiceSkinPageSoftTutorial())), Is.EqualTo((4f, 5f)));
        SetTime(2);
        Assert.That(() => SoftTutorialConfig.Instance.FromJson("""{ "_delays": { """), Throws.Exception);
        Assert.That((SoftTutorialConfig.GetDelay(board), SoftTutorialConfig.GetDelay(new ChoiceSkinPageSoftTutorial())), Is.EqualTo((2f, 5f)));
    }, limit: 300);

    [Test]
    public void OnAFullBoardThePlayerIsShownHowToMakeRoom() => Run.Play(async () =>
    {
        await Begin("c1 . CoffeeMachine4");
        foreach (var cell in Board.Grid.AllCells.Where(static cell => cell.IsEmpty && !Board.Grid.IsGridLocked(cell.I, cell.J)))
            Board.Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(TokenType.Pie, TokensConfig.GetMaxLevel(TokenType.Pie)), showAnimation: false);
        await Rest(6);
        Assert.That(Hint, Is.EqualTo("(0, 0)"), "the others are worth something");
        await Player.FollowHint();
        await Rest(5);
        Assert.That(Hint, Is.EqualTo(Board.InfoPanel.RemoveButton.Name));
        await Player.FollowHint();
        await Rest(1);
        Assert.That(Board.Grid.HasFree(), Is.True);
    }, limit: 300);

    [Test]
    public void AHundredHintsLeaveNoMoreThanOne() => Run.Play(async () =>
    {
        await Begin("c1 . c1");
        var objects = 0;
        for (var i = 0; i < 100; i++)
        {
            await Rest(4.6);
            Assert.That(Hint, Does.Contain("by hand"));
            await Player.Tap(new Vector2(Screen.Width / 2f, 5));
            await Rest(1.2);
            if (i == 2)
                objects = CountObjects();
        }
        Assert.That(CountObjects(), Is.EqualTo(objects));
    }, limit: 5000);

    private static void SetTime(int seconds) => SoftTutorialConfig.Instance.FromJson(
        $$"""{ "_delays": { "_dictionary": [{ "Key": "MergePageSoftTutorial`1", "Value": [{ "FeatureUnlockName": "Default", "Delay": {{seconds}} }] }] } }""");

    private static int CountObjects() => Scene.All.Sum(static scene => scene.Roots.Sum(static root => root.AllBelow<Component>().Count));
    private static Task Rest(double seconds) => Wait.Seconds(seconds, Game.Running);

    /// <summary>Opens a board with one order, for a paper cup and a purse.</summary>
    private async Task Begin(string board)
    {
        TrialBoard.Save(board);
        await Reach<MainPage>();
        TrialOrders.Generator.GetSlots().Clear();
        TrialOrders.Add("c3 P4");
        await GoToBoard();
        // The order strip still moves when the board opens.
        await Rest(1);
        await Player.Tap(new Vector2(Screen.Width / 2f, 5));
    }
}

/*
 * Plays the coffee lessons in a running game, along with the dialogs and popups that can get in
 * their way. Begin makes both coffee lessons untaught and saves a board, which has to happen
 * before the board is opened; Listen then taps through the two messages of a lesson and waits for
 * its end. Other tests start a lesson directly through TrialLessons and end it themselves. One
 * test needs no lesson at all and measures where the mentor's speech would stand for each thing on
 * a full board.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>The lessons about the espresso machine and its beans, in the real game.</summary>
public class CoffeeLessonTests : PlayedGameTest
{
    private static bool IsRunning => TutorialController.IsRunning;
    private static bool IsSpoken => BaseMessageBox.Top is MentorMessageBox { ViewState: ViewState.Opened };

    [Test]
    public void ALessonThatIsCutOffBeginsAnewAndThenNeverAgain()
    {
        // Three sessions with a restart between them: the first breaks off after one tap, the
        // second hears the whole lesson, and the third checks that it stays away.
        Run.Play(async () =>
        {
            Begin("c1 . . EspressoMachine3");
            await GoToBoard();
            await Wait.Until(static () => IsSpoken, Game.Running);
            await Tap();
            // These gems are a marker: received within the unfinished lesson, they show after the
            // restart whether that part of the game was kept.
            PlayerDataManager.Receive(5, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        }, limit: 300);
        Restart();
        Run.Play(async () =>
        {
            await GoToBoard();
            // Zero means that the five gems went with the broken-off lesson, so the player is back
            // at the state before it.
            Assert.That(PlayerDataManager.Gems, Is.Zero);
            await Listen();
            await GoHome();
        }, limit: 300);
        Restart();
        Run.Play(async () =>
        {
            await GoToBoard();
            // A lesson that wanted to begin would have done so within these seconds.
            await Wait.Seconds(3, Game.Running);
            Assert.That((IsRunning, BaseMessageBox.Top), Is.EqualTo((false, (BaseMessageBox?)null)));
        }, limit: 300);
    }

    [Test]
    public void BeansThatCannotBePointedAtYetWaitForTheirMoment() => Run.Play(async () =>
    {
        // The beans on this board are both written in brackets, and neither of them may start the
        // lesson.
        Begin("c1 . (CoffeeBeans1) [CoffeeBeans1]");
        await GoToBoard();
        await Wait.Seconds(3, Game.Running);
        Assert.That(IsRunning, Is.False);

        // Some beans land behind a popup.
        BasePopup.Open<SettingsPopup>();
        await Wait.Until(static () => BasePopup.Top is { ViewState: ViewState.Opened }, Game.Running);
        // These beans could be pointed at, but the popup lies over them, so the lesson must wait
        // until it is closed.
        GameService.CurrentGameContainer.GameController!.Grid.Spawn(4, 4, TokensConfig.GetConfig(TokenType.CoffeeBeans, 1), showAnimation: false);
        await Wait.Seconds(3, Game.Running);
        Assert.That(IsRunning, Is.False);
        BasePopup.CloseLast();
        await Listen();
        Assert.That(TutorialController.IsStepCompleted(TutorialId.CoffeeBeans), Is.True);
    }, limit: 300);

    [Test]
    public void EscapeDoesNothingDuringALessonAndTwoQuestionsOfTheGameCanBeAnswered() => Run.Play(async () =>
    {
        Begin("c1 . . EspressoMachine3");
        await GoToBoard();
        await Wait.Until(static () => IsSpoken, Game.Running);
        // The message has to survive the key, or the player could leave the lesson halfway.
        Player.Press(Key.Escape);
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(IsSpoken, Is.True);

        // The second question opens while the first one is closing.
        foreach (var answer in Enumerable.Range(0, 2).Select(static _ => LoadingErrorResolveDialog.Show(LoadingErrorResolveDialog.Mode.RetryAndCancel)).ToArray())
        {
            // ToArray asks both questions before the loop starts. Without it, Select would be lazy
            // and ask the second only after the first was answered, and the two would never
            // overlap.
            await Wait.Until(static () => BaseMessageBox.Top is LoadingErrorResolveDialog { ViewState: ViewState.Opened }, Game.Running);
            await Player.Tap("Retry");
            Assert.That(await answer, Is.EqualTo(Velmoran.AssetManagement.LoadingErrorResolve.Retry));
        }
        await Listen();
    }, limit: 300);

    [Test]
    public void ThePlayerCanPutAwayTheBoxBehindWhichALessonBegins() => Run.Play(async () =>
    {
        await GoToBoard();
        // The box is open before the lesson begins, so the lesson finds it in place and must leave
        // its button in reach.
        TokenInfoMessageBox.Show(TokenType.Pie, 2);
        await Wait.Until(static () => BaseMessageBox.Top is { ViewState: ViewState.Opened }, Game.Running);
        var lesson = TrialLessons.Begin(TutorialId.Chat);
        await Player.Tap("Shut");
        await Wait.Seconds(1, Game.Running);
        // Get still finds the box after it has closed, which lets the test see that it went back
        // to its usual layer.
        Assert.That((BaseMessageBox.Top, BaseMessageBox.Get<TokenInfoMessageBox>()!.Object.Layer), Is.EqualTo(((BaseMessageBox?)null, LayerHelper.MessageBox)));
        lesson.End();
    });

    [Test]
    public void WhileNothingCanBeWrittenAQuestionDuringALessonCanBeAnsweredToo() => Run.Play(async () =>
    {
        Begin("c1 . . EspressoMachine3");
        await GoToBoard();
        await Wait.Until(static () => IsSpoken, Game.Running);
        // The blocker lasts until the end of the test, so the question and the lesson's message
        // must both get through while it is shown.
        using var loading = new BlockerScope(LayerHelper.MessageBox, true);
        var answer = DataFolderCheck.AskAboutWriting();
        await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
        await Player.Tap("Other");
        Assert.That(await answer, Is.True);
        await Wait.Until(static () => IsSpoken, Game.Running);
    }, limit: 100);

    [Test]
    public void MissingEnergyAndWhatThatLeadsToAreInReachDuringALesson() => Run.Play(async () =>
    {
        await GoToBoard();
        var lesson = TrialLessons.Begin(TutorialId.Chat);
        BasePopup.Open<MoreEnergyPopup>();
        await Opened<MoreEnergyPopup>();
        BasePopup.Open<SettingsPopup>();
        await Opened<SettingsPopup>();
        // The popups are closed from the top down, in the reverse of the order in which they
        // opened. Each must lie on the tutorial layer while it is in use and return to the popup
        // layer when it closes.
        foreach (var popup in (BasePopup[])[BasePopup.Get<SettingsPopup>()!, BasePopup.Get<MoreEnergyPopup>()!])
        {
            await Wait.Until(() => BasePopup.Top == popup && popup.ViewState == ViewState.Opened, Game.Running);
            Assert.That(popup.Object.Layer, Is.EqualTo(LayerHelper.Tutorial));
            await Player.Tap("Close");
            await Wait.Until(() => BasePopup.Top != popup, Game.Running);
            Assert.That(popup.Object.Layer, Is.EqualTo(LayerHelper.Popup));
        }
        lesson.End();

        static Task Opened<T>() where T : BasePopup => Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
    }, limit: 300);

    /// <summary>
    /// The three shapes have height to width ratios of about 1.78, 2.22 and 1.33; the last is the
    /// low screen, where room above the things is scarcest.
    /// </summary>
    [TestCase(540, 960)]
    [TestCase(540, 1200)]
    [TestCase(540, 720)]
    public void ZudosWordsCoverNeitherTheThingNorTheOrders(int width, int height) => Run.Play(async () =>
    {
        Player.Resize(width, height);
        // Seven things in each of the rows fill the board's minimum height, so every place there
        // has something to speak about.
        TrialBoard.Save([.. Enumerable.Repeat("c1 c1 c1 c1 c1 c1 c1", MergeGrid.MinGridHeight)]);
        await GoToBoard();
        var board = GameService.CurrentGameContainer.GameController!;
        // The upper edge of the board's list is the limit for the speech, since the orders lie
        // above it.
        var (screen, top) = (TutorialHighLight.PageCamera!.SafeAreaRect, board.Grid.ListView.BoxCollider!.Bounds.Max.Y);
        foreach (var holder in board.Grid.Holders.Where(holder => holder.J < MergeGrid.MinGridHeight))
        {
            var thing = holder.DragElement.BoxCollider!.Bounds;
            // The wanted place above the thing is first moved into the screen, and the areas
            // covered from there are then checked one by one.
            foreach (var covered in MentorPlace.Covers(MentorPlace.MoveIn(MentorPlace.Above(holder).AsVector2(), screen)))
            {
                Assert.That((covered.Y >= screen.Y - 0.01f, covered.MaxY <= top + 0.01f), Is.EqualTo((true, true)), $"{holder.Index}: {covered} on {screen}");
                // On a low screen the person's hair may touch the thing.
                var (across, up) = (Math.Min(covered.MaxX, thing.Max.X) - Math.Max(covered.X, thing.Min.X), Math.Min(covered.MaxY, thing.Max.Y) - Math.Max(covered.Y, thing.Min.Y));
                // The overlap is negative in a direction in which the two are apart, so the
                // smaller value decides. With 1.2 across and 0.4 up they overlap by 0.4, which is
                // allowed; with 1.2 and 0.8 the check fails.
                Assert.That(Math.Min(across, up), Is.LessThan(0.6f), $"{holder.Index}: {covered} over {thing}");
            }
        }
    }, limit: 300);

    /// <summary>
    /// Both lessons are made untaught whichever of them the board is for. The board is saved here,
    /// so this must come before GoToBoard.
    /// </summary>
    private static void Begin(string board)
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.CoffeeMachine);
        TutorialDataManager.RemoveTutorialStep(TutorialId.CoffeeBeans);
        TrialBoard.Save(board);
    }

    private Task Tap() => Player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));

    /// <summary>
    /// Expects exactly two messages, each closed by a tap in the middle of the screen. A lesson
    /// with fewer would leave the loop waiting until the limit of the test.
    /// </summary>
    private async Task Listen()
    {
        for (var i = 0; i < 2; i++)
        {
            await Wait.Until(static () => IsSpoken, Game.Running);
            await Tap();
        }
        await Wait.Until(static () => !IsRunning, Game.Running);
    }
}

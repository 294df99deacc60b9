using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

public sealed class BoardStorageTests : InfoPanelTest
{
    private MergeStorage? Storage => Board.GetMechanics<StorageMechanics>()!.Storage;
    private static List<StorageCell> Cells => [.. BasePopup.Get<StoragePopup>()!.Cells];
    private static string Stored => string.Join(' ', Saved.StorageData.Tokens.Select(static stored => $"{stored.IndexInStorage}:{stored.Token.Type}{stored.Token.Level}"));

    /// <summary>The cells of the storage row by row: "o" is an open one, "v" one for a video, and a number the price of a closed one.</summary>
    private static string Shelf => string.Join(" | ", Cells.GroupBy(static cell => cell.Row).Select(static row =>
        string.Join(' ', row.OrderBy(static cell => cell.LocalPosition.X).Select(static cell => cell.IsOpened ? "o" : cell.IsAds ? "v" : $"{cell.Price.Amount}"))));

    [SetUp]
    public void Unlock() => FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Storage, forced: true);

    private static void Configure(int open, params int[] prices) => TokensConfig.Instance.FromJson(
        $"{{ '_storageConfig': {{ '_openedByDefault': {open}, '_openPrices': [{string.Join(',', prices.Select(static price => $"{{ 'Type': '{(price > 0 ? "Bucks" : "Stars")}', 'Value': {price} }}"))}] }} }}");

    private void Store(params int[] columns) => Array.ForEach(columns, i => Play(() => Player.Store(i, 0)));
    private void OpenStorage() => Play(() => Player.OpenStorage());

    private void Tap(Component thing, double rest = 0.8)
    {
        Play(() => Player.Tap(Player.PlaceOf(thing.Object)));
        Pass(rest);
    }

    [Test]
    public void TokensGoInAndComeOutWithTheirStatesAcrossARestartAndANewVersion()
    {
        OpenEmpty("M5 c2 p3", secondsLeft: 50);
        Store(1, 0, 2);
        Assert.That((Board.Row(0), Saved.GetTokens().Length, Panel.IsShown), Is.EqualTo(("", 0, false)));
        RestartAndOpen();
        Saved.MigrateSecondField();
        Assert.That(Stored, Is.EqualTo("0:CoffeeToGo2 1:CoffeeMachine5 2:Pie3"));

        OpenStorage();
        Tap(Cells[0], rest: 0);
        Tap(Cells[0], rest: 0);
        Tap(Cells[1], rest: 0);
        Assert.That((Stored, Storage!.IsOpened), Is.EqualTo(("0:Pie3", true)));
        Pass(1.2);
        Assert.That((BasePopup.Top, Storage.IsOpened), Is.EqualTo(((BasePopup?)null, false)));
        Assert.That(Grid.Holders.Select(static holder => (holder.Token.Object.Layer, holder.DragEnabled)), Is.EqualTo([(LayerHelper.Page, true), (LayerHelper.Page, true)]));
        Assert.That(Grid.Holders.Select(static holder => holder.Token).OfType<TokenParent>().Single().HasCharges, Is.False);
        Grid.Holders.ToList().ForEach(AssertAtRest);
    }

    [Test]
    public void AGameThatEndsWhileATokenIsOnItsWayHoldsItOnce()
    {
        Open("c2");
        Play(() => Player.Drag(0.2, TrialBoard.PlaceOf(0, 0), Player.PlaceOf(Storage!.Object)));
        Board.ReleaseGame();
        Assert.That(Scene.FindAll<TokenWrapper>(), Is.Empty);
        RestartAndOpen();
        Assert.That((Saved.GetTokens().Length, Stored), Is.EqualTo((0, "0:CoffeeToGo2")));

        OpenStorage();
        Tap(Cells[0], rest: 0);
        RestartAndOpen();
        Assert.That((Saved.GetTokens().Length, Stored), Is.EqualTo((1, "")));
    }

    [Test]
    public void ARefusedTokenReturnsWithoutAWord([Values("full", "bubble", "lesson")] string reason)
    {
        Configure(reason == "full" ? 0 : 5);
        TrialBoard.Save("c2");
        if (reason == "bubble")
            Saved.GetTokens()[0].PushModifier(new BubbleTokenModifier());
        OpenSaved();
        TutorialController.CurrentTutorialId = reason == "lesson" ? TutorialId.Gems : null;
        Store(0);
        Assert.That((Stored, Labels.Any(), Heard(Sounds.Merge.m_obj_false)), Is.EqualTo(("", false, true)));
        Pass(2);
        AssertAtRest(Board.At(0, 0));
    }

    [Test]
    public void TheLiftedTokenIsLoweredAlsoWhenTheSelectionHasChanged()
    {
        Open("c2 c3");
        Select(0, 0);
        Storage!.OnHoverEnter();
        Assert.That(Board.At(0, 0).LocalPosition.Z, Is.EqualTo(-31));
        Board.SelectedToken = Board.At(1, 0);
        Storage.OnHoverExit();
        Assert.That(Grid.Holders.Select(static holder => holder.LocalPosition.Z), Is.All.EqualTo(-1));
    }

    [Test]
    public void AFullBoardLeavesTheTokenStoredAndSoDoesAClosedCell()
    {
        Saved.StorageData.Tokens.AddRange([new() { Token = new() { Type = (TokenType)9999, Level = 1 } }, new() { IndexInStorage = 1, Token = new() { Type = TokenType.Pie, Level = 1 } }]);
        Configure(1, 100);
        Open([.. Enumerable.Repeat("c8 c8 c8 c8 c8 c8 c8", MergeGrid.CurrentGridHeight)]);
        OpenStorage();
        Tap(Cells[0]);
        Assert.That((Stored, Storage!.IsOpened, Cells[1].TokenWrapper), Is.EqualTo(("0:99991 1:Pie1", true, (TokenWrapper?)null)));
        Assert.That(((Token)Cells[0].TokenWrapper!.Token).Icon.IconSprite!.Name, Does.Contain("Unavailable"));
        Bucks = 100;
        Tap(Cells[1]);
        Assert.That(Cells[1].TokenWrapper!.TokenData.Type, Is.EqualTo(TokenType.Pie));
    }

    [Test]
    public void CellsAreBoughtAtRisingPricesAndTheLastOneForAVideo()
    {
        StartupManager.InitOnLoad();
        TrialAds.SwitchOn();
        Configure(3, 100, 250, 500);
        Bucks = 349;
        Open("c1");
        Pass(1);
        OpenStorage();
        Assert.That(Shelf, Is.EqualTo("o o o v 100"));
        Tap(Cells[4], rest: 0.1);
        // This is the second half of a double click. The cell for a video is under the finger by now, and its video must not start.
        Tap(Cells[4], rest: 0);
        Assert.That((Shelf, Bucks, Cells[5].Transform.Opacity), Is.EqualTo(("o o o o v | 250", 249, 0f)), "the background grows first");
        Pass(0.6);
        Tap(Cells[5]);
        Assert.That((Shelf, Bucks, Cells[5].Transform.Opacity, Storage!.IsOpened), Is.EqualTo(("o o o o v | 250", 249, 1f, true)));

        Tap(Cells[4]);
        Play(() => TrialAds.Leave(Player));
        Play(() => Player.See(Localization.Texts.Common.VideoNotAvailable));
        Bucks = 250;
        Tap(Cells[5]);
        Assert.That((Shelf, Bucks), Is.EqualTo(("o o o o o | v", 0)));
        Tap(Cells[5]);
        Play(() => TrialAds.Watch(Player));
        Pass(2);
        Assert.That(Shelf, Is.EqualTo("o o o o o | o"));
        RestartAndOpen();
        Assert.That(Saved.StorageData.PurchasedCells, Is.EqualTo(3));
    }

    [Test]
    public void APriceInAnotherCurrencyCannotBePaid()
    {
        Configure(5, 0);
        Open("c1");
        OpenStorage();
        Tap(Cells[5]);
        Assert.That(Shelf, Is.EqualTo("o o o o o | 0"));
    }

    [Test]
    public void ItWaitsForItsLessonAndOpensAtOnceWhenThatCannotBegin([Values] bool begins)
    {
        TrialLessons.Endless? lesson = null;
        if (begins)
            StorageMechanics.StorageOpened += () => lesson = TrialLessons.Begin(TutorialId.MergeStorage);
        TutorialDataManager.RemoveTutorialStep(TutorialId.MergeStorage);
        Open("c1");
        Tap(Storage!);
        Assert.That((lesson is not null, Storage!.IsOpened, BasePopup.Top != null), Is.EqualTo((begins, true, !begins)));

        lesson?.End();
        Pass(1);
        Assert.That(BasePopup.Top, Is.TypeOf<StoragePopup>());
        Tap(Storage);
        Assert.That((Storage.IsOpened, BasePopup.Top, Storage.Object.Layer), Is.EqualTo((false, (BasePopup?)null, LayerHelper.Page)));
    }
}

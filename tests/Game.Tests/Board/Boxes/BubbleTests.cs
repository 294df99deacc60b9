using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Tutorials;

namespace Lumora.Tests;

public sealed class BubbleTests : BoxTest
{
    private BubbleMechanics Mechanic => Board.GetMechanics<BubbleMechanics>()!;
    private string Bubbles => string.Join(' ', Grid.Holders.Where(static holder => holder.Token is TokenBubble).Select(static holder => $"{holder.TokenData.Type}{holder.TokenData.Level}").Order());

    [SetUp]
    public void UnlockBubbles() => Unlock(FeatureNames.Bubbles);

    private static void Unlock(string feature) => FeaturesUnlockDataManager.UnlockFeature(feature, forced: true);

    /// <summary>Replaces the catalogue's bubbles by these. Each costs 3 gems, lives for a minute and leaves energy behind.</summary>
    private static void Rows(string chance, params string[] tokens) => TokensConfig.Instance.FromJson($"{{ '_bubbleConfig': {{ '_bubbleLevels': [{string.Join(',', tokens.Select(token =>
        $"{{ '_token': ['{token.Replace(" ", "', ")}], '_unlockPrice': 3, '_appearChance': {chance}, '_timer': 60, '_tokenToDrop': ['Energy', 1], '_dropChance': 1 }}"))}] }} }}");

    private void MergeRow(int j) => Board.Merge(Board.At(1, j), Board.At(0, j));

    [TestCase("c2 c2", "", "CoffeeToGo3")]
    [TestCase("c2 c2", "{c3}", "CoffeeToGo3")]
    [TestCase("c2 c2", "{p3} {p4} {p5}", "Pie3 Pie4 Pie5")]
    [TestCase("c3 c3", "", "")]
    [TestCase("M2 M2", "", "")]
    [TestCase("b2 b2", "", "")]
    public void ARegularMergeLeavesACopyWithinTheLimits(string pair, string others, string expected)
    {
        Rows("1", "CoffeeToGo 3", "CoffeeMachine 3", "Bucks 3");
        Open(pair, "", "", others);
        Drag((1, 0), (0, 0));
        Pass(1);
        Assert.That(Bubbles, Is.EqualTo(expected));
        Assert.That(Reported.Count(static report => report.Contains("bubble_show")), Is.EqualTo(others == "" && expected != "" ? 1 : 0));
    }

    [Test]
    public void GemsFreeItOnceAtAPriceThatDoesNotFall([Values] bool isCutOff)
    {
        Gems = 10;
        Open("{c6}");
        var events = "";
        Mechanic.PopCompleted += () => events += "completed ";
        Mechanic.TokenSpawned += token => events += token.Type;
        Leap(50);
        Select(0, 0);
        var button = Board.At(0, 0).Token.GetInfoPanelParams()!.MainButtonParams!;
        Press("Main");
        button.ClickCallback!();
        Assert.That(Reported.Single(static report => report.Contains("bubble_taken")), Does.Contain("CoffeeToGo_6").And.Contain("gems"));
        if (isCutOff)
            RestartAndOpen(TimeSpan.FromHours(1));
        Leap(20);
        Pass(1);
        Assert.That((Board.Row(0), Gems, Bubbles, events), Is.EqualTo(("c6", 6, "", isCutOff ? "" : "completed CoffeeToGo")));
        Drag((0, 0), (2, 0));
        Assert.That(Board.Row(0), Is.EqualTo(". . c6"));
    }

    [Test]
    public void AVideoFreesItOrLetsItRunOut([Values] bool isWatched)
    {
        TrialAds.SwitchOn();
        Open("{c5} {c6}");
        Select(1, 0);
        Assert.That(Offers, Is.EqualTo("Main"));
        Select(0, 0);
        WatchVideo(isWatched);
        Leap(60);
        Assert.That(Board.Row(0), Is.EqualTo(isWatched ? "c5 e1" : "b2 e1"));
    }

    [Test]
    public void AVideoThatThrowsLetsItRunOut()
    {
        Open("{c5}");
        BreakVideoAndWait(60);
        Assert.That(Board.Row(0), Is.EqualTo("b2"));
    }

    [Test]
    public void ItNeitherMergesNorFillsAnOrderAndBurstsInTheHandWithoutMovingAnything()
    {
        TrialOrders.Add("c6");
        Open("{c6} c6 {c6} p1");
        Grid.Remove(Board.At(1, 0));
        Drag((0, 0), (2, 0));
        Pass(1);
        Assert.That((Board.Row(0), Board.Orders.TaskList.TaskListElements.Single().IsCompleted), Is.EqualTo(("{c6} . {c6} p1", false)));

        Point(PointerPhase.Down, 0, 0);
        Point(PointerPhase.Moved, 3, 0);
        Assert.That(Board.At(0, 0).DragElement.IsDragging);
        Pass(60);
        Point(PointerPhase.Up, 3, 0);
        Pass(1.5);
        Assert.That((Board.Row(0), Scene.FindAll<TokenWrapper>().Count()), Is.EqualTo(("e1 . e1 p1", 3)));
        Grid.Holders.ToList().ForEach(AssertAtRest);
    }

    [Test]
    public void AfterAnAbsenceAllDeadlinesAreSettledAsTheBoardOpens()
    {
        Open("{c6} L1 {c2} {p5}");
        At<TokenLootBox>(1).Open();
        Select(2, 0);
        Assert.That(Board.At(2, 0).Token.GetInfoPanelParams()!.MainButtonParams, Has.Property("ClickCallback").Null.And.Property("IsTimer").True, "no row, no purchase");
        RestartAndOpen(TimeSpan.FromDays(9));
        Assert.That((Board.Row(0), At<TokenLootBox>(1).HasCharges, Saved.GetTokens().Length), Is.EqualTo(("e1 L1 . b2", true, 3)));
    }

    [Test]
    public void ALeftoverWithoutACellGoesToTheRewards()
    {
        Open(Crowded("T4 {c6} [k1] [k1] [k1] [k1] [k1]"));
        Leap(60);
        Assert.That((Board.At(1, 0).TokenData.Type, Board.TaskRewardsDataManager.Rewards.Single().TokenType), Is.EqualTo((TokenType.Toast, TokenType.Energy)));
    }

    [Test]
    public void EachKindWaitsForItsOwnLesson()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.PowerupBubble);
        Open("{J1} {c6}");
        Leap(500);
        Reopen();
        Assert.That((Board.Row(0), Board.At(0, 0).Token.GetInfoPanelParams()!.MainButtonParams!.Title), Is.EqualTo(("{J1} e1", "2m 0s")));
    }

    [Test]
    public void AFreedTokenSparesOnlyItsFirstMergeTheDraw([Values] bool isSmart)
    {
        const string Record = "{ '$type': 'TokenConfig', '_category': 'Regular', '_smartBubbleChance': 1 }";
        TrialTooltips.AddChain(TokenType.Pie, Record, Record, Record);
        Rows("0.000001", "Pie 1", "Pie 2", "Pie 3");
        if (isSmart)
            Unlock(FeatureNames.SmartBubbles);
        Open("p1 {p1}", "", "p2");
        At<TokenBubble>(1).SkipTimer(fromAds: false);
        Pass(2);
        Drag((1, 0), (0, 0));
        Drag((0, 0), (0, 2));
        Assert.That((Bubbles, Board.Row(2)), Is.EqualTo((isSmart ? "Pie2" : "", "p3")));
    }

    [Test]
    public void TheDailyBoxComesOnceADayAndEmptiesWhenItIsFreed()
    {
        Unlock(FeatureNames.DailyPowerUpBox);
        Open("c1 c1", "", "", "p1 p1", "", "", "k1 k1");
        MergeRow(0);
        Pass(1);
        ((TokenBubble)Grid.FindAny(TokenType.DailyMergePowerUpBox, 1, includeLocked: true)!.Token).SkipTimer(fromAds: true);
        Pass(2);
        MergeRow(3);
        Assert.That((Bubbles, Count(TokenType.Energy) > 1), Is.EqualTo(("", true)));
        Leap(86400);
        MergeRow(6);
        Assert.That(Bubbles, Is.EqualTo("DailyMergePowerUpBox1"));
    }

    [TestCase(true, "LevelDownFirework1")]
    [TestCase(false, "CheckmarkFirework1")]
    public void AFireworkComesOnItsDailyChance(bool isTaught, string expected)
    {
        TrialTooltips.AddChain(TokenType.LevelDownFirework, "{ '$type': 'FireworkConfig' }");
        TrialTooltips.AddChain(TokenType.CheckmarkFirework, "{ '$type': 'FireworkConfig' }");
        Json.Overwrite(FireworkDropChanceConfig.Instance, "{ '_dropParams': [{ 'Count': 1, 'Chance': 100, 'CheckmarkWeight': -1 }] }");
        Rows("1", "LevelDownFirework 1", "CheckmarkFirework 1");
        Unlock(FeatureNames.MergeFirework);
        if (!isTaught)
            TutorialDataManager.RemoveTutorialStep(TutorialId.FireworkBubble);
        Open("c1 c1");
        MergeRow(0);
        Assert.That((Bubbles, FireworksDataManager.CanSpawn()), Is.EqualTo((expected, false)));
    }

    [Test]
    public void AnEventBoardGetsEventEnergyAndNoDailyBox()
    {
        Unlock(FeatureNames.DailyPowerUpBox);
        TrialTooltips.AddChain(TokenType.EventEnergy, "{ '$type': 'ConsumableTokenConfig' }");
        TrialBoard.Save("c1 c1 . {c6}");
        (GameService.EventBoardSettings, GameService.EventBoardId) = (BoardSettings.Main, "Picnic");
        GameService.TryCreateGameContainer("Picnic", true)!.MergeDataManager.SaveField(Saved.GetTokens());
        var picnic = Resources.Load<SceneObject>("Trials/Board/EventBoard")!.Copy().Get<GameController>()!;
        picnic.OpenAsPageDoes();
        picnic.Merge(picnic.At(1, 0), picnic.At(0, 0));
        Leap(60);
        Assert.That(picnic.Grid.GetTokensData().Select(static token => token.Type), Is.EqualTo([TokenType.CoffeeToGo, TokenType.EventEnergy]));
    }

    [Test]
    public void AListenerOfThePopBusTakesABubbleAloneAndDustOpensByItself()
    {
        TrialBoard.Save("{c6} p1");
        Saved.GetTokens()[1].PushModifier(new DustBubbleTokenModifier { PopTime = Clock.UtcNow.AddSeconds(30), TotalTime = 30 });
        OpenSaved();
        var heard = "";
        Mechanic.PopBubbleEventSender.Subscribe(Listener<WrapperGameSender>(() => heard += "first "));
        Mechanic.PopBubbleEventSender.Subscribe(Listener<WrapperGameSender>(() => heard += "second "));
        Mechanic.PopCompleted += () => heard += "completed ";
        Mechanic.TokenSpawned += _ => heard += "spawned ";
        Assert.That(Board.At(1, 0).Token.GetInfoPanelParams()!.MainButtonParams, Has.Property("ClickCallback").Null);
        Leap(30);
        Pass(1);
        Leap(30);
        Assert.That((heard, Board.Row(0)[..4]), Is.EqualTo(("completed spawned first ", "{c6}")));
    }
}

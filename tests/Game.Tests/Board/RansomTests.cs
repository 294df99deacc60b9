using Lumora.Localization;
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Tests of how obstacles come and go.</summary>
public class RansomTests : ObstacleTest
{
    private int Hearts => Obstacle.AllBelow<HeartItemView>().Count();
    private string Paid => Panel.GetBelow<TokenInfoRansomFlow>()!.GetBelow<Text>()!.Value;

    [Test]
    public void AnObstacleComesWithTheSpendAfterItsTriggerOnceTheFeatureIsOpen()
    {
        Open("M4 . . . . . EspressoMachine3", ". . . . . . .", "LeafPile1");
        TapTimes(0, 0, 5);
        Assert.That((Count<TokenObstacle>(), Saved.SpentEnergyCount), Is.EqualTo((0, 0)));

        Unlock();
        Tap(0, 0);
        TapTimes(0, 2, 2);
        RestartWithTheCatalogue();
        Assert.That((Count<TokenObstacle>(), Saved.SpentEnergyCount), Is.EqualTo((0, 2)));

        var eater = (TokenEater)Board.At(6, 0).Token;
        eater.TokenData.AppliedBoosters.Add(new() { Type = TokenType.Battery, Level = 1, ChargesLeft = 1 });
        eater.Modifier.Charges = 5;
        TapTimes(6, 0, 2);
        Assert.That(Count<TokenObstacle>(), Is.Zero, "after a free tap");
        Tap(6, 0);
        Assert.That((Obstacle.Type, 6 - Obstacle.I + Obstacle.J, Saved.SpentEnergyCount), Is.EqualTo((TokenType.CrazyCan, 2, 0)));
        TapTimes(6, 0, 3);
        Assert.That((Count<TokenObstacle>(), Saved.SpentEnergyCount), Is.EqualTo((1, 0)), "all of this board are here");
    }

    [Test]
    public void OnACrowdedBoardTheCounterRunsOnUntilThereIsRoom()
    {
        Unlock();
        Open([.. Enumerable.Range(0, 18).Select(static j => j == 0 ? "M4 . . . . c8 c8" : "c8 c8 c8 c8 c8 c8 c8")]);
        TapTimes(0, 0, 4);
        Assert.That((Count<TokenObstacle>(), Saved.SpentEnergyCount), Is.EqualTo((0, 3)));
        Grid.RemoveAll(TokenType.CoffeeToGo, 8, 3, includeLocked: false);
        Tap(0, 0);
        Assert.That(Count<TokenObstacle>(), Is.EqualTo(1));
    }

    [TestCase("P4 (M5) [S5] CoffeeBag1", "Accessories:2 Accessories:3")]
    [TestCase("(P4)", "CoffeeToGo:2 CoffeeToGo:3 Pie:2 Pie:3")]
    [TestCase("short fall-back", "Pie:1")]
    public void ItAsksForWhatThePlayerCanMake(string row, string expected)
    {
        if (row == "short fall-back")
        {
            TrialTooltips.AddChain(TokenType.Pie, "{ '$type': 'TokenConfig', '_category': 'Regular' }");
            TokensConfig.Instance.FromJson("{ '_obstacleEdgeCaseRansomTokens': ['Pie'] }");
            row = "";
        }
        Open([row, .. Enumerable.Repeat("CrazyCan1 CrazyCan1 CrazyCan1 CrazyCan1 CrazyCan1", 5)]);
        var asked = Saved.GetTokens().Select(static token => token.Modifier).OfType<ObstacleTokenModifier>().SelectMany(static state => state.RansomTokens).ToList();
        Assert.That((asked.Count, string.Join(' ', asked.Select(static entry => $"{entry.TokenType}:{entry.Level}").Distinct().Order())), Is.EqualTo((75, expected)));
    }

    [Test]
    public void EachRansomBreaksAHeartAndTheLastSendsItOffForAReward()
    {
        Unlock();
        OpenWanting("c2 a3", "CrazyCan1 c2 c2 a3");
        Select(0, 0);
        Assert.That((Hearts, Offers, Paid), Is.EqualTo((2, "Ransom", Texts.TokenInfo.Obstacle(0, 2))));
        Assert.That(Obstacle.ToolTip(), Does.Contain("<q=Hammer1>").And.Contain("<q=CrazyCan1>"));

        Point(PointerPhase.Down, 1, 0);
        Point(PointerPhase.Moved, 0.3f, 0);
        Point(PointerPhase.Moved, 0, 0);
        Assert.That(Board.At(0, 0).IsUpgradeHintShown);
        Point(PointerPhase.Up, 0, 0);
        // While the obstacle swallows one token, it takes neither a second one like it nor the next one, and no sound of refusal is played.
        Drag((2, 0), (0, 0));
        Drag((3, 0), (0, 0));
        Assert.That(Heard(Sounds.Merge.m_obj_false), Is.False);
        Pass(1.5);
        Assert.That((Board.Row(0), Hearts), Is.EqualTo(("?1 . c2 a3", 1)));

        RestartWithTheCatalogue();
        Saved.SpentEnergyCount = 1;
        Select(0, 0);
        Assert.That((Hearts, Paid), Is.EqualTo((1, Texts.TokenInfo.Obstacle(1, 2))));
        Drag((3, 0), (0, 0));
        Pass(3);
        Assert.That((Board.Row(0), Saved.SpentEnergyCount, Scene.FindAll<TokenWrapper>().Count()), Is.EqualTo(("p2 . c2", 0, 2)));
    }

    [Test]
    public void TheRightThingAtAnotherLevelSwapsWithIt()
    {
        OpenWanting("c2", "CrazyCan1 c3");
        Drag((1, 0), (0, 0));
        Assert.That((Board.Row(0), Hearts), Is.EqualTo(("c3 ?1", 1)));
    }

    [Test]
    public void ARansomIsDeliveredAndRewardedOnceHoweverItsSwallowingIsCutOff([Values] bool byRestart)
    {
        OpenWanting("c2 c2", "CrazyCan1 c2 c2 a1");
        foreach (var (i, expected) in ((int, string)[])[(1, "?1 . c2 a1"), (2, "p2 . . a1"), (0, "p2 . . a1")])
        {
            Drag((i, 0), (0, 0));
            if (byRestart)
                RestartWithTheCatalogue();
            else
                Reopen();
            Pass(2);
            Assert.That((Board.Row(0), Scene.FindAll<TokenWrapper>().Count()), Is.EqualTo((expected, Grid.Holders.Count())));
            Assert.That(Grid.Holders.Select(static holder => holder.DragEnabled && !holder.IsDisabled), Is.All.True);
        }
    }

    [Test]
    public void ItSaysWhatItWantsAfterAWhileAndThenEveryHalfMinute()
    {
        OpenWanting("c2", "CrazyCan1");
        var bubble = Obstacle.GetBelow<CallToActionPopupBubble>()!.Object.Find("Container")!;
        Assert.That(SecondsUntil(true), Is.InRange(19.9, 39.2));
        Assert.That(bubble.Transform.Position.Z, Is.LessThan(0), "before the board's edge");
        SecondsUntil(false);
        Grid.ListView.SetPosition(1);
        Assert.That(SecondsUntil(true), Is.EqualTo(30).Within(0.3));
        Assert.That(bubble.Transform.Position.Z, Is.GreaterThan(1), "out of view, behind the masks");

        double SecondsUntil(bool isShown)
        {
            var start = Clock.Time;
            while (bubble.Active != isShown && Clock.Time < start + 60)
                Run.Step(1, 0.1);
            return Clock.Time - start;
        }
    }

    [Test]
    public void WithoutSkeletonOrCleanerItStillWorks()
    {
        Unlock();
        TrialTooltips.AddChain(TokenType.CrazyCan, "{ '$type': 'ObstacleConfig', '_level': 2, '_chargeLimitPerDay': 1, '_obstacleWasteTokens': [{ '_tokenType': 'LeafPile', '_level': 1 }] }");
        TokensConfig.Instance.FromJson(Json.Write(TokensConfig.Instance).Replace("\"Cleaner\"", "\"Booster\""));
        OpenWanting("c2", "CrazyCan2 c2");
        Assert.That(Run.Log.Select(static entry => entry.Text), Has.One.Contains("CrazyCan_Animation_Run_2"));
        Assert.That(Obstacle.ToolTip().Split("<q="), Has.Length.EqualTo(2));
        Land();
        Assert.That((Count<TokenObstacleWaste>(), Board.At(0, 0).IsDisabled), Is.EqualTo((1, false)));
        Drag((1, 0), (0, 0));
        Pass(0.6);
        Assert.That(Count<TokenObstacle>(), Is.Zero);
    }

    [Test]
    public void ARecordThatMakesAnotherChainAnObstacleIsReportedAndLeftOut()
    {
        TrialTooltips.AddChain(TokenType.Sushi, "{ '$type': 'ObstacleConfig', '_category': 'Obstacle', '_fieldId': 'Main' }");
        Assert.That((Run.Errors.Any(), TokensConfig.FindLevelsConfigs(TokenCategory.Obstacle).Exists(static record => record.Type == TokenType.Sushi)), Is.EqualTo((true, false)));
    }

    private void TapTimes(int i, int j, int times)
    {
        for (; times > 0; times--)
            Tap(i, j);
    }
}

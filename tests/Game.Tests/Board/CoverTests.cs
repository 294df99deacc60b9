/*
 * Plays merges beside boxes, pays or watches videos to clear webs, and draws level locks. Boards
 * are written as rows of text, where square brackets mean a box, round ones a web and a dot an
 * empty cell; the same notation is read back to check the result. Boxes open some time after the
 * merge, so the tests let time pass, or interrupt it on purpose, before they compare rows.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Tests of boxes, webs and level locks.</summary>
public class CoverTests : BoardTest
{
    [TestCase(true)]
    [TestCase(false)]
    public void AMergeOpensTheBoxesAtItsSidesOneAfterAnother(bool isNewArt)
    {
        // With two dollar signs only the doubled braces insert a value; the single ones belong to
        // the JSON.
        ConstantsConfig.Instance.FromJson($$"""{ "_mergeArtConfig": { "_useNewBoxes": {{(isNewArt ? "true" : "false")}} } }""");
        Open("[p1] [p2] [p3]", "[p4] c1 c1");
        var openedAt = new List<float>();
        BaseTokenBox.Unlocked += _ => openedAt.Add(Clock.Time);
        Drag((2, 1), (1, 1));
        Pass(2);
        // The merge at (1, 1) touches p2 above and p4 to the left. They open at least 0.15 seconds
        // apart, while p1 and p3, which lie only diagonally, stay closed.
        Assert.That(openedAt[1] - openedAt[0], Is.GreaterThan(0.15));
        AssertAtRest(Board.At(1, 0));

        RestartAndOpen();
        Assert.That((Board.Row(0), Board.Row(1)), Is.EqualTo(("[p1] (p2) [p3]", "(p4) c2")));
    }

    [Test]
    public void ABoxThatWasOpeningWhenThePageClosedStaysClosedAndCanBeAskedAgain()
    {
        Open("[p1] c1 [p2]", "c1 c2");
        var looks = Looks();
        Drag((0, 1), (1, 0));
        // Short enough to stop the boxes in the middle of opening. After reopening they must look
        // as they did before the merge, not half open.
        Pass(0.3);
        Reopen();
        Pass(2);
        Assert.That(Board.Row(0), Is.EqualTo("[p1] c2 [p2]"));
        Assert.That(Looks(), Is.EqualTo(looks));

        Drag((1, 1), (1, 0));
        Pass(2);
        Assert.That(Board.Row(0), Is.EqualTo("(p1) c3 (p2)"));

        // Takes the bounds and one slot's colour of every skeleton, since a box could be closed in
        // the data and still be drawn partly open.
        List<(Bounds, Color)> Looks() => [.. Grid.AllBelow<SkeletonAnimation>().Select(s => (s.Bounds, s.Skeleton.Slots[1].Color))];
    }

    [Test]
    public void ABoxThatIsTakenAwayDoesNotHoldUpTheNext()
    {
        Open("[p1] c1 [p2]", "c1");
        Drag((0, 1), (1, 0));
        // Removes p1 while its box is due to open; p2 must still get its turn.
        Grid.RemoveAll(TokenType.Pie, 1, 1, includeLocked: true);
        Pass(1);
        Assert.That(Board.Row(0), Is.EqualTo(". c2 (p2)"));
    }

    [TestCase(1, "(c2)", 1)]
    [TestCase(5, "c2", 3)]
    public void GemsFreeAWebbedToken(int gems, string after, int left)
    {
        Open("(c2)");
        PlayerDataManager.Set(gems, Currency.Gems, default);
        // The parameters are fetched once and clicked twice, as in a double tap. The price is 2:
        // with 5 gems 3 remain, so it is paid once, and with 1 gem nothing is taken and the web
        // stays.
        var button = Board.At(0, 0).Token.GetInfoPanelParams()!.MainButtonParams!;
        button.ClickCallback!();
        button.ClickCallback!();
        Assert.That((button.ButtonText, PlayerDataManager.Gems), Is.EqualTo(("2", left)));
        RestartAndOpen();
        Assert.That(Board.Row(0), Is.EqualTo(after));
    }

    [TestCase(true, "c2")]
    [TestCase(false, "(c2)")]
    public void OnlyAVideoWatchedToItsEndFreesIt(bool isWatched, string after)
    {
        Open("(c2)");
        Assert.That(Board.At(0, 0).Token.GetInfoPanelParams()!.AdsButtonParams, Is.Null);
        TrialAds.SwitchOn();
        // The SDK repeats its last answer for a while.
        Pass(10);
        Board.At(0, 0).Token.GetInfoPanelParams()!.AdsButtonParams!.ClickCallback();
        Play(async () =>
        {
            await (isWatched ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
            if (!isWatched)
                await Player.See(Texts.Common.VideoNotAvailable);
        });
        Pass(2);
        Assert.That(Board.Row(0), Is.EqualTo(after));
    }

    [Test]
    public void AWebIsOfferedOnlyWhenRemovableAndOnceTheFeatureIsOpen()
    {
        Open("(c2) (c2)");
        ((TokenLocked)Board.At(0, 0).Token).LockedModifier!.IsRemovable = false;
        // The first web is not removable and offers no panel, the second does. Once the feature is
        // taken away the second loses its panel too.
        Assert.That(Grid.Holders.Select(h => h.Token.GetInfoPanelParams() is not null), Is.EqualTo([false, true]));
        FeaturesUnlockDataManager.Instance.Data.UnlockedFeatures.Remove(FeatureNames.WebUnlock);
        Assert.That(Board.At(1, 0).Token.GetInfoPanelParams(), Is.Null);
    }

    [TestCase(2, 0, 1)]
    [TestCase(3, 1, 2)]
    [TestCase(1, 3, 2)]
    [TestCase(1, 1, 1)]
    public void ALevelLockShowsItsLevelOnTheCoverOfItsCell(int i, int j, int cover)
    {
        Open(".");
        var view = Resources.Load<SceneObject>("Merge/Tokens/TokenPlayerLevelLock")!.Copy().Get<BaseToken>()!;
        view.Init(new() { Type = TokenType.Pie, Level = 1, I = i, J = j, Modifiers = { new PlayerLevelLockTokenModifier { Level = 7 } } }, Board);
        Assert.That((view.GetBelow<Text>()!.Value, view.GetBelow<Image>()!.Sprite), Is.EqualTo(("7", Resources.Load<Sprite>($"Merge/Covers/level_lock_{cover}"))));
    }
}

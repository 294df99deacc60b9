using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using static Lumora.Trials.TrialOrders;

namespace Lumora.Tests;

public sealed class RewardBoostTests : PopupTest
{
    private const string Always = """{ "_taskCompletedCountTriggerPerDay": 0, "_taskCompletedCountTriggerPerSession": 0, "_cooldownTrigger": 0, "_multiplier": 3 }""";

    [Test]
    public void OffersAreRationedByDayRunAndDistance()
    {
        const string Rules = """{ "_amountPerDay": 2, "_cooldownTrigger": 3, "_taskCompletedCountTriggerPerDay": 3, "_taskCompletedCountTriggerPerSession": 1 }""";
        Assert.That(Claims("BBBSB"), Is.EqualTo("----!"), "an order for stars counts, but brings none");
        Assert.That(Claims("BBBBBBB", begin: false), Is.EqualTo("--!----"));
        Restart(TimeSpan.FromDays(1));
        Assert.That(Claims("BBBB"), Is.EqualTo("---!"));
        Restart();
        Assert.That(Claims("BBBBB"), Is.EqualTo("-!---"));

        string Claims(string pays, bool begin = true)
        {
            var offers = "";
            Run.Play(async () =>
            {
                if (begin)
                    await Begin(Rules);
                foreach (var pay in pays)
                {
                    var claim = TaskRewardBoostDataManager.TryShowRewardBoostPopup(new() { MainReward = Pays(10, pay == 'B' ? Currency.Bucks : Currency.Stars) });
                    if (!claim.IsCompleted)
                        (await Facing<RewardBoostPopup>()).BackPressed();
                    offers += (await claim).IsShown ? '!' : '-';
                }
            });
            return offers;
        }
    }

    [TestCase("watches", 3, GamePlacement.Merge_TaskRewardBoost)]
    [TestCase("leaves the video", 3, GamePlacement.Merge_TaskRewardBoost)]
    [TestCase("declines", 1, GamePlacement.Merge_TasksMechanics)]
    [TestCase("is not asked", 1, GamePlacement.Merge_TasksMechanics)]
    public void TheOrderWaitsForTheAnswerAndAnOfferSparesTheInterstitial(string she, int factor, GamePlacement placement) => Run.Play(async () =>
    {
        var task = await BeginWithOrder(she == "is not asked" ? "{}" : Always);
        TrialAds.SetInterstitialsUnlocked(true);
        var placements = new List<GamePlacement>();
        PlayerDataManager.CurrencyReceived += income => placements.Add(income.GamePlacement);
        await Player.Collect(task);
        if (she != "is not asked")
        {
            var buttons = (await Facing<RewardBoostPopup>()).GetOrNoButtonsElement;
            Assert.That((PlayerDataManager.Bucks, buttons.NoButton.Object.Active), Is.EqualTo((0, true)), "both buttons come together");
            await Tap(she == "declines" ? buttons.NoButton : buttons.ConfirmButton);
            await Rest();
            if (she != "declines")
                await (she == "watches" ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
            await Gone();
        }

        await Rest(3);
        Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Stars), Is.EqualTo((10 * factor, 2 * factor)));
        Assert.That(placements, Is.EqualTo([placement, placement]));
        Assert.That(TrialAds.OnScreen != null, Is.EqualTo(she == "is not asked"));
    });

    [Test]
    public void AnOrderThatLosesItsTokenBehindTheOfferCanBeClaimedAgain() => Run.Play(async () =>
    {
        var task = await BeginWithOrder(Always);
        var board = GameService.MainGameContainer.GameController!;
        await Player.Collect(task);
        var popup = await Facing<RewardBoostPopup>();
        board.Grid.Remove(board.At(0, 0));
        popup.BackPressed();
        await Rest(3);
        Assert.That(PlayerDataManager.Bucks, Is.Zero);

        board.SpawnFromReward(0, 0, TokensConfig.GetConfig(TokenType.CoffeeToGo, 2)!.CreateData(), default);
        await Player.Collect(task);
        await Facing<RewardBoostPopup>();
        (await Open<SpecialOrderPopup>()).Close();
        await Rest(3);
        Assert.That((PlayerDataManager.Bucks, BasePopup.IsStackEmpty), Is.EqualTo((10, true)), "a replaced offer is declined, and does not return");
    });

    private static async Task Begin(string rules)
    {
        await Start(withVideos: true);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.BucksTaskRewardADBoostPopUp, forced: true);
        Json.Overwrite(GameConfig.TaskRewardBoostConfig, rules);
    }

    private async Task<TaskGenerationSystemDataManager.TaskData> BeginWithOrder(string rules)
    {
        await Begin(rules);
        TrialBoard.Save("c2");
        var task = Add("c2", extra: Pays(2, Currency.Stars));
        await GoToBoard();
        return task;
    }
}

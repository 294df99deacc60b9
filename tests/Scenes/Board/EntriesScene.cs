/*
 * Drives the order strip through features that start and end while the board is open. Build adds
 * EntryKeys, whose Begin prepares two orders, two bars and a table of keys, then sets the merge
 * page opening without waiting for it. OnUpdate finds a pressed key in that table and runs its
 * start or its end, depending on the feature's present state. Play presses the same keys, so its
 * checks hang on which features have been switched once and which twice.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Shop;
using Lumora.Story;
using static Lumora.Scenes.TrialFeatures;

namespace Lumora.Scenes;

/// <summary>The order strip with all its entries that are no orders. Each key starts a feature, or ends it: 1 daily challenge (and finishes its
/// tasks), 2 butterflies, 3 pass, 4 picnic, 5 bake-off, 6 flowers, 7 offer, 8 a slot that cools down, 9 coins and stars for both invitations. B moves
/// the two bars.</summary>
public sealed class EntriesScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(EntryKeys)).Add<EntryKeys>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);
        var strip = GameService.MainGameContainer.GameController!.Orders.TaskList;
        // The butterflies come last because they run longest, and end only by the clock.
        Key[] keys = [Key.D4, Key.D5, Key.D6, Key.D7, Key.D8, Key.D9, Key.D2];
        // Every feature is off at this point, so each press starts one. Keys 1, B and 3 are not in
        // keys, so the second round below leaves the challenge and the pass running.
        await Press([Key.D1, Key.B, Key.D3, .. keys]);
        // The strip stands at X 2 beside the invitations, and is back at 0 once key 9 has taken
        // the coins and stars away.
        Expect(strip.Count == 9 && strip.LocalPosition.X == 2, "seven entries and two orders stand beside the invitations");
        await player.See("55/100");
        await player.See("3/5");
        await Press(keys);
        await Wait.Seconds(1, Game.Running);
        // Three entries and two orders make five. The picnic's entry stays although key 4 has
        // ended the picnic.
        Expect(strip.Count == 5 && strip.LocalPosition.X == 0, "the challenge, the pass and the picnic's entry are left with the orders");
        // The pass's season ends by the clock, which changes much else.
        await Press([Key.D3]);
        Expect(!strip.Items.OfType<BattlePassListElement>().Any(), "the pass has gone");

        static async Task Press(Key[] keys)
        {
            foreach (var key in keys)
            {
                Player.Press(key);
                await Wait.Seconds(1, Game.Running);
            }
        }
    }
}

public sealed class EntryKeys : ShortStart
{
    /// <summary>
    /// Empty until Begin fills it, so an earlier update finds no key to handle.
    /// </summary>
    private (Key Key, Func<bool> IsOn, Action Start, Action End)[] _keys = [];

    private static GameController Board => GameService.MainGameContainer.GameController!;

    protected override void Begin()
    {
        TrialAds.SwitchOn();
        SwitchOn(Board);
        Unlock(FeatureNames.MergeCatchEvent, FeatureNames.UnlockTasksSlotsRewarded, FeatureNames.DynamicOffers);
        // Other orders must go before the two are added, because Play counts the strip's elements
        // exactly.
        TrialOrders.Generator.DestroyAllSlots();
        TrialOrders.Add("c4 p5", person: TaskPerson.Afro_Girl);
        TrialOrders.Add("p3", person: TaskPerson.Brad);
        var bank = Bar<Lumora.Merge.PiggyBankProgressBar>("PiggyBankBar", -2);
        var daily = Bar<DailyTaskProgressBar>("DailyTaskBar", 2);
        SetBars(40, 1);
        // IsOn is asked at each press and not remembered, so a feature that ended by the clock is
        // started again by its key. Key 8 ends only when a slot is cooling, so index 0 exists
        // there. Key B first finds the value 1 and sets 3; the next press finds 3 and goes back to
        // 1.
        _keys =
        [
            (Key.D1, () => DailyChallengeDataManager.IsDailyChallengesUnlocked, () => Unlock(FeatureNames.DailyTasks), FinishChallenge),
            (Key.D2, () => MergeCatchEventManager.IsRunning, () => StartButterflies(), EndButterflies),
            (Key.D3, () => BattlePassDataManager.InProgress, () => AtNextOpening(StartPass), SkipPassTime),
            (Key.D4, () => AdditionalGridEventDataManager.IsEventRunning, () => AtNextOpening(() => StartPicnic()), () => AdditionalGridEventDataManager.End()),
            (Key.D5, () => TrialBakeOff.Card != null, StartBakeOff, () => TrialBakeOff.Take(MergeChallengeDataManager.CheckPoints.Count)),
            (Key.D6, () => Board.Orders.CurrencyFarmingEventTaskElement != null, () => StartFlowers().Forget(), TrialFlowers.FillAll),
            (Key.D7, () => DynamicOffersManager.CurrentOffer is not null, StartOffer, EndOffer),
            (Key.D8, () => TrialOrders.Generator.GetSlotsOnCooldown().Count > 0, Cool, () => TrialOrders.Generator.RemoveSlot(TrialOrders.Generator.GetSlotsOnCooldown()[0].Id)),
            (Key.D9, () => PlayerDataManager.Bucks > 0, () => Own(500), () => Own(0)),
            (Key.B, () => daily.Value > 1, () => SetBars(55, 3), () => SetBars(40, 1)),
        ];
        OpenBoard().Forget();

        void SetBars(int gems, int steps)
        {
            // The bank is initialised with 40 and 100 on each call before it animates to the new
            // value, so SetBars(55, 3) ends at the 55/100 that Play looks for.
            bank.Init(40, 100);
            bank.SetValue(gems, animated: true);
            daily.Init(steps, TrialOrders.Pays(1, "P2")).Forget();
        }
    }

    protected override void OnUpdate()
    {
        foreach (var (key, isOn, start, end) in _keys)
            if (Input.WentDown(key) && BasePage.IsOpened<MergePage>())
                (isOn() ? end : start)();
    }

    // The invitation to the room counts only after the house has been loaded.
    private static async Task OpenBoard()
    {
        House.HouseManager.Init();
        await House.HouseManager.Load();
        TransitionManager.OpenPage<MergePage>();
    }

    /// <summary>
    /// The template must carry a T on its root, since the result is taken as not null.
    /// </summary>
    private static T Bar<T>(string template, float x) where T : Component
    {
        var bar = Resources.Load<SceneObject>($"Merge/Entries/{template}")!.Copy();
        bar.SetLayer(LayerHelper.Page, withChildren: true);
        bar.Transform.Position = new(x, 2, -4);
        return bar.Get<T>()!;
    }

    /// <summary>
    /// Releases the running game, starts the feature and opens the board again, so that the feature
    /// is already there when the board is set up. Board is read anew for the second call.
    /// </summary>
    private static void AtNextOpening(Action start)
    {
        Board.ReleaseGame();
        start();
        Board.OpenAsPageDoes();
    }

    private static async Task StartFlowers()
    {
        // The greeting has to finish first; the board is then reopened with nothing more to start.
        await TrialFlowers.StartAndGreet();
        AtNextOpening(static () => { });
    }

    private static void Cool()
    {
        AddCoolingSlot(1800);
        TrialOrders.Generator.RequestRefresh();
    }

    private static void Own(int amount)
    {
        PlayerDataManager.Set(amount, Currency.Bucks, CurrencyBarUpdateType.Apply);
        PlayerDataManager.Set(amount, Currency.Stars, CurrencyBarUpdateType.Apply);
    }
}

/*
 * Follows special offers and starter packs through their cycle of sale, rest and successor. Begin
 * starts the managers, after which time passes in one of two ways: Stay lets it run in the open
 * game, while Return closes the game, moves on and starts it again. The outcome is read from Live,
 * from the timers and from the saved records per trigger. Since a restart reads saved data, a
 * record that a test writes by hand must be saved before Return.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Scenes;
using Lumora.Shop;
using static Lumora.Scenes.TrialOffers;

namespace Lumora.Tests;

/// <summary>Tests of the managers alone, with the shipped offers, over days and restarts.</summary>
public class OfferRhythmTests : GameTest
{
    /// <summary>
    /// Null when nothing is saved for the trigger, which is how the tests see that an offer has
    /// been removed altogether.
    /// </summary>
    private static SpecialOffersManager.TriggerData? Record(ShopTriggerType type) => SpecialOffersManager.Instance.Data.TriggerDatas.GetValueOrDefault(type);
    /// <summary>
    /// Rounded to a tenth of an hour, to absorb the moments the game itself takes. Negative once
    /// the end has passed.
    /// </summary>
    private static double HoursUntil(DateTime end) => Math.Round((end - Clock.Now).TotalHours, 1);

    /// <summary>
    /// Runs after each test, so an error in the log fails even a test whose own checks hold.
    /// </summary>
    [TearDown]
    public void ReadTheLog() => Assert.That(Run.Errors, Is.Empty);

    /// <summary>
    /// The first offer runs 24 h, so 14 h are left after 10. Running out leads to one successor and
    /// buying to another.
    /// </summary>
    [TestCase(false, "BradsGemTree")]
    [TestCase(true, "JeanPaulsTrick")]
    public void AnOfferLivesRestsAndIsFollowedAlsoOverRestarts(bool isBought, string next)
    {
        Begin(FeatureNames.DailyWelcomeOffer);
        Return(hours: 10);
        Assert.That((Live, Math.Round(Offer("ZudosMakeover").Timer!.TimeLeft.TotalHours)), Is.EqualTo(("ZudosMakeover", 14)));
        if (isBought)
            Buy("ZudosMakeover");
        else
            Stay(14);
        // After 23 h the offer still rests, whether the rest began with the purchase or with the
        // end of the window.
        Return(hours: 23);
        Assert.That(Live, Is.Empty);

        Return(hours: 500);
        Assert.That(Live, Is.Empty, "it comes with the next tick");
        // Passing zero hours still lets the managers tick. The successor's 24 h begin with this
        // tick, not somewhere in the 500 h of absence.
        Stay(0);
        Assert.That((Live, Offer(next).PurchasedCount, HoursUntil(Record(ShopTriggerType.WelcomeOffer)!.EndTime)), Is.EqualTo((next, 0, 24)));
    }

    /// <summary>
    /// Both windows end at hour 24 and the game returns at hour 30. The welcome offer's rest starts
    /// only now, so all its 24 h remain. The event's rest of 12 h has run since hour 24, so 24 + 12
    /// - 30 = 6 remain.
    /// </summary>
    [Test]
    public void AMissedWindowRestsFromTheStartButThatOfAnEventFromItsEnd()
    {
        Begin(FeatureNames.DailyWelcomeOffer);
        TrialPicnic.Start();
        SpecialOffersManager.Instance.Data.TriggerDatas[ShopTriggerType.SecondField] = new() { OfferId = "BaronsPicnic", EndTime = Clock.Now.AddHours(24) };
        // Without saving, the record written by hand would be lost in the restart.
        SpecialOffersManager.Instance.Save();
        Return(hours: 30);
        TrialPicnic.GoOn();
        Assert.That((Live, HoursUntil(Record(ShopTriggerType.WelcomeOffer)!.EndTime), HoursUntil(Record(ShopTriggerType.SecondField)!.EndTime)), Is.EqualTo(("", 24, 6)));
    }

    [Test]
    public void AnEventsOfferEndsWithItAlsoInALaterLaunch()
    {
        Begin();
        TrialPicnic.Start();
        SpecialOffersManager.Instance.Data.TriggerDatas[ShopTriggerType.SecondField] = new() { OfferId = "BaronsPicnic", EndTime = Clock.Now.AddHours(24) };
        SpecialOffersManager.Instance.Save();
        Return(hours: 1);
        TrialPicnic.GoOn();
        Assert.That(Live, Is.EqualTo("BaronsPicnic"));
        // Ending the event must take away the live offer and its record too, so that it can't come
        // back from a rest.
        AdditionalGridEventDataManager.End();
        Assert.That((Live, Record(ShopTriggerType.SecondField)), Is.EqualTo(("", (SpecialOffersManager.TriggerData?)null)));
    }

    /// <summary>
    /// A pack is live for 24 h and rests for 48, a cycle of 72. After 80 h it is 8 h into the
    /// second window, with 16 left; after 100 h it is 28 h into the cycle, with 44 of rest left.
    /// 7200 h are exactly 100 cycles, so a full window begins. A clock set back by 5 h lengthens
    /// the window to 29.
    /// </summary>
    [TestCase(10, true, 14)]
    [TestCase(24, false, 48)]
    [TestCase(80, true, 16)]
    [TestCase(100, false, 44)]
    [TestCase(7200, true, 24)]
    [TestCase(-5, true, 29)]
    public void AStarterPackKeepsItsRhythm(double away, bool isLive, double left)
    {
        Begin(FeatureNames.StarterPack_1);
        Return(away);
        var runner = StarterPackManager.GetRunner((StarterPackProduct)Offer("BiscuitsStash"))!;
        Assert.That((OfferManager.Count == 1, (isLive ? runner.Timer : runner.CoolDownTimer).TimeLeft.TotalHours), Is.EqualTo((isLive, left)));
        // Staying for just the time left must turn live into resting, or the reverse.
        Stay(left);
        Assert.That(OfferManager.Count == 1, Is.Not.EqualTo(isLive));
    }

    /// <summary>
    /// Bought at hour 5, the pack rests until hour 53. The window from 53 to 77 is missed, so at
    /// hour 85 it rests again, though the saved end is still 53, 32 h ago. That second rest ends at
    /// 77 + 48 = 125, which is 40 h later.
    /// </summary>
    [Test]
    public void ABoughtPackRestsFromThePurchaseAndALaterRestKeepsTheOldEnd()
    {
        Begin(FeatureNames.StarterPack_1);
        Stay(5);
        Buy("BiscuitsStash");
        Return(hours: 80);
        Assert.That((Live, HoursUntil(StarterPackManager.Instance.Data.Packs["BiscuitsStash"].CooldownEndTime)), Is.EqualTo(("", -32)));
        Stay(40);
        Assert.That((Live, Offer("BiscuitsStash").AvailableForPurchase), Is.EqualTo(("BiscuitsStash", true)));
    }

    [Test]
    public void ListsAreSortedAndChangeBeforeTheEventOnlyForPacks()
    {
        Begin();
        List<int> counts = [];
        // Each handler notes the list's length during the event. The special offer reads 0, as its
        // list changes only afterwards; the packs read 1 and 2, with the new one already included.
        SpecialOffersManager.BecomeAvailable += _ => counts.Add(SpecialOffersManager.AvailableOffers.Count);
        StarterPackManager.BecomeAvailable += _ => counts.Add(StarterPackManager.AvailableOffers.Count);
        Unlock(FeatureNames.DailyWelcomeOffer, FeatureNames.StarterPack_2);
        Stay(1);
        Unlock(FeatureNames.StarterPack_1);
        Assert.That(counts, Is.EqualTo([0, 1, 2]));
        Assert.That(Live, Is.EqualTo("BiscuitsHoard ZudosMakeover BiscuitsStash"));

        SpecialOffersManager.Decline((SpecialOfferProduct)Offer("ZudosMakeover"));
        Assert.That(Live, Is.EqualTo("BiscuitsHoard BiscuitsStash"));
        // With the hour before, this completes the 24 h: the declined offer has left the list at
        // once, but its record goes on into the rest.
        Stay(23);
        Assert.That(Record(ShopTriggerType.WelcomeOffer)!.IsOnCooldown);
    }

    /// <summary>
    /// After 1 h the offer is live and after 24 h it rests. Reload must restore either state from
    /// the record, and the event's end must clear it in both.
    /// </summary>
    [TestCase(1, "TroysHoops")]
    [TestCase(24, "")]
    public void TheOfferOfTheBasketballEventEndsWithItAlsoInItsRestAndAfterAReload(double hours, string live)
    {
        Begin();
        StartHoops();
        Assert.That(Live, Is.EqualTo("TroysHoops"));
        Stay(hours);
        SpecialOffersManager.Reload();
        Assert.That(Live, Is.EqualTo(live));
        // The popup that announces the event's end needs cameras.
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        Run.Play(TrialHoops.WaitForTheEnd);
        // The record may be missing as a whole, hence the question mark; the cast gives the null a
        // type in the tuple.
        Assert.That((Live, Record(ShopTriggerType.Basketball)?.OfferId), Is.EqualTo(("", (string?)null)));
        Stay(12);
        Assert.That(Live, Is.Empty, "no offer comes out of its rest after the event");
    }

    [Test]
    public void ABasketballEventWithoutOffersBringsNone()
    {
        Begin();
        // Points each event offer in the loaded config at a different event, so that none matches
        // the one started next.
        foreach (var offer in PurchaseConfig.Get<EventSpecialOfferProduct>())
            Json.Overwrite(offer, """{ "EventId": "Another" }""");
        StartHoops();
        Assert.That(Live, Is.Empty);
    }

    /// <summary>
    /// Three things no longer fit: a resting record names an unknown offer, an offer is bought
    /// without its event, and a live offer loses its record. They must give three warnings in all.
    /// </summary>
    [Test]
    public void WhatNoLongerFitsIsLoggedAndChangesNothing()
    {
        Begin(FeatureNames.DailyWelcomeOffer);
        Stay(24);
        Record(ShopTriggerType.WelcomeOffer)!.OfferId = "Gone";
        Stay(24);
        Buy("BaronsPicnic");
        StartHoops();
        SpecialOffersManager.RemoveTriggerData(ShopTriggerType.Basketball);
        Stay(24);
        Assert.That(Run.Log.Count(e => e.Level == LogLevel.Warning && (e.Text.Contains("ShopTriggerRunner") || e.Text.Contains("SpecialOffersManager"))), Is.EqualTo(3));
        SpecialOffersManager.Reload();
        // The unknown id stays in the saved data; the reload neither offers it nor deletes it.
        Assert.That((Live, SpecialOffersManager.Instance.Data.TriggerDatas.Single().Value.OfferId), Is.EqualTo(("", "Gone")));
    }

    [Test]
    public void EveryShippedOfferHasItsCoverAndItsSuccessors()
    {
        var offers = PurchaseConfig.Products.OfType<OfferProduct>().ToList();
        Assert.That(offers.Where(o => !SpecialOffersConfig.Has(o.CoverId)).Select(o => o.OfferId), Is.Empty);
        Assert.That(offers.Select(o => o.OfferId), Is.Unique);
        foreach (var offer in offers.OfType<SpecialOfferProduct>())
        {
            // A successor must be enabled and share the offer's trigger and type; an id outside
            // this list could never follow.
            var siblings = offers.OfType<SpecialOfferProduct>().Where(o => o.IsEnabled && o.Trigger == offer.Trigger && o.GetType() == offer.GetType()).Select(o => o.OfferId);
            // Either list may be null, which counts as no successors.
            Assert.That((offer.BoughtOfferIds ?? []).Concat(offer.NotBoughtOfferIds ?? []).Except(siblings), Is.Empty, offer.OfferId);
        }
        // A pack whose trigger is unknown to the unlock config could not be unlocked.
        Assert.That(offers.OfType<StarterPackProduct>().Select(p => p.TriggerId).Except(FeaturesUnlockConfig.TriggersData.Keys), Is.Empty);
    }

    /// <summary>
    /// Features are unlocked last, so the managers are already running when they hear of it.
    /// Without arguments it starts them on what is saved.
    /// </summary>
    private static void Begin(params string[] features)
    {
        PurchaseManager.Init();
        SpecialOffersManager.Init();
        StarterPackManager.Init();
        Unlock(features);
    }

    /// <summary>
    /// Time passes while the game is closed. No features are unlocked again, so what is live
    /// afterwards comes from saved data. Negative hours set the clock back.
    /// </summary>
    private void Return(double hours)
    {
        Restart(TimeSpan.FromHours(hours));
        Begin();
    }

    /// <summary>Starts a basketball event whose beginning the player has seen.</summary>
    private void StartHoops()
    {
        SpawnThrowEventManager.Init();
        Run.Play(TrialHoops.StartAndGreet);
    }

    /// <summary>
    /// Time passes with the game running, so the managers see windows and rests end as they happen.
    /// </summary>
    private void Stay(double hours) => Run.Play(() => Pass(hours));

    /// <summary>
    /// The purchase and the tap in the store run side by side: awaiting the purchase first would
    /// leave its dialog unanswered. A camera is added only if the scene has none.
    /// </summary>
    private void Buy(string id) => Run.Play(async () =>
    {
        if (Scene.FindFirst<Camera>() == null)
            Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        await Task.WhenAll(PurchaseManager.Purchase(Offer(id), new()), TrialStore.Buy(new()));
    });
}

/*
 * Follows a change of currency from the player's data to the number in the top bar, with the
 * particles, sounds and icon bumps on the way. Reward changes the data first and then starts the
 * flight, so the bar lags behind until the particles land and the count runs. The tests step
 * through that time with Rest and compare the text shown, the bar's Value and the returned task.
 * Bucks start at 100 before each test, as the base class sets them.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Scenes;

namespace Lumora.Tests;

public class CounterTests : CountersTest
{
    /// <summary>
    /// The number of particles grows much more slowly than the amount: 7 bucks fly as 3 particles,
    /// 250 as 10.
    /// </summary>
    [TestCase(1, 1)]
    [TestCase(7, 3)]
    [TestCase(30, 6)]
    [TestCase(250, 10)]
    public void ARewardFliesLandsAndIsCounted(int amount, int particles)
    {
        var icon = Bucks.Object.Find("Body/Icon")!.Transform;
        var done = Reward(amount);
        var first = Flight.Particles[0].Transform;
        Assert.That((Flight.Particles.Count, Bucks.FxDuration), Is.EqualTo((particles, 1.66f)).Within(1e-5));

        // The times add up: the particles hover near their start for 1 second, the flight is heard
        // by 1.05, they reach the icon by 1.65, and the count is over at 2.07.
        Rest(1);
        Assert.That(Vector2.Distance(first.Position.AsVector2(), new(2, -4)), Is.LessThan(3.9));
        Assert.That(Hears(Sounds.UI.crystal_fly), Is.False);
        Rest(0.05);
        Assert.That((Hears(Sounds.UI.crystal_fly), Hears(Sounds.UI.crystal_count)), Is.EqualTo((true, false)));
        Rest(0.6);
        Assert.That(Vector2.Distance(first.Position.AsVector2(), icon.Position.AsVector2()), Is.LessThan(0.1));
        Assert.That((Shown, Hears(Sounds.UI.crystal_count)), Is.EqualTo(("100", true)));
        Rest(0.2);
        // While the number counts up, Value stays at the old 100; it changes when the count
        // completes, together with the task.
        Assert.That((icon.LocalScale.X > 1.1f, Bucks.Value, done.IsCompleted), Is.EqualTo((true, 100, false)));
        Rest(0.22);
        Assert.That((Shown, Bucks.Value, done.IsCompletedSuccessfully, Bucks.FxDuration), Is.EqualTo(($"{100 + amount}", 100 + amount, true, 0f)));
        Assert.That(Flight.Particles, Is.Not.Empty, "a count that completes leaves its flight alone");
        // By now the particles must be back in their pool and the icon at its exact size, or
        // leftovers would pile up with further rewards.
        Rest(3);
        Assert.That((CurrencyFlyFx.Flights.Count, FxManager.UsedEffects.Count, icon.LocalScale), Is.EqualTo((0, 0, Vector3.One)));
    }

    [TestCase(Currency.Gems, 1)]
    [TestCase(Currency.Gems, 7)]
    [TestCase(Currency.Likes, 7)]
    public void WhatIsReceivedBeforeItsCounterHasComeRisesWhereItIs(Currency currency, int amount)
    {
        // With the bar hidden there is no icon to fly to, so the particles rise 5 units from their
        // start at (2, -4) and end near (2, 1).
        MainTopBar.Instance!.Hide();
        Reward(amount, currency: currency).Forget();
        var first = Flight.Particles[0].Transform;
        Rest(3);
        Assert.That(Vector2.Distance(first.Position.AsVector2(), new(2, 1)), Is.LessThan(0.1));
    }

    [Test]
    public void SpendingAndSingleRewardsFlyStraight()
    {
        // The data is lowered first and the effect only shows it. The text stays at 100 for more
        // than 0.73 seconds and reads 70 by 1.15.
        Add(-30);
        Bucks.SpendWithEffects(default, LayerHelper.Page, 30).Forget();
        Run.Step();
        Assert.That(Hears(Sounds.UI.crystal_count), "the icon bumps as they leave");
        Rest(0.73);
        Assert.That(Shown, Is.EqualTo("100"));
        Rest(0.42);
        Assert.That(Shown, Is.EqualTo("70"));

        Add(1);
        Bucks.ApplyWithEffects(default, LayerHelper.Page, 1, isRandomPosition: false).Forget();
        // Without the random scatter the flight takes 0.56 seconds instead of the 1.66 of a
        // scattered reward.
        Assert.That(Bucks.FxDuration, Is.EqualTo(0.56f).Within(1e-5));
    }

    [Test]
    public void NothingFliesForAnAmountThatIsShownAlready()
    {
        var told = 0;
        Bucks.AnimationCompleteOnce += () => told++;
        // Nothing differs from what is shown, so this must not raise the event and use up the
        // handler, which is called for one completion.
        Bucks.ApplyInstantly();
        Assert.That((Reward(0).IsCompleted, CurrencyFlyFx.Flights.Count, told), Is.EqualTo((true, 0, 0)));
        Add(1, CurrencyBarUpdateType.ApplyInstantly);
        Add(1, CurrencyBarUpdateType.ApplyInstantly);
        // Two changes but one call: the handler is dropped after the first.
        Assert.That((Shown, told), Is.EqualTo(("102", 1)));
    }

    [TestCase(-30, CurrencyBarUpdateType.Apply, 1)]
    [TestCase(-50, CurrencyBarUpdateType.Apply, 1)]
    [TestCase(20, CurrencyBarUpdateType.Apply, 1)]
    [TestCase(-30, CurrencyBarUpdateType.ApplyInstantly, 0)]
    [TestCase(-30, CurrencyBarUpdateType.ApplyUndo, 0)]
    [TestCase(-50, CurrencyBarUpdateType.ApplyUndo, 0)]
    public void AChangeDuringAFlightEndsOnTheTrueAmount(int change, CurrencyBarUpdateType update, int flights)
    {
        // The change comes once before the particles set off and once while the number is
        // counting, since different code is interrupted in the two cases.
        foreach (var after in (double[])[0.2, 1.8])
        {
            // Puts the second round back to 100. With a change of -30 both rounds then end on 100
            // + 50 - 30 = 120.
            PlayerDataManager.Set(100, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
            var done = Reward(50);
            Rest(after);
            Add(change, update);
            // An animated change leaves the running flight alone, whereas an instant one or an
            // undo ends it at once.
            Assert.That(CurrencyFlyFx.Flights, Has.Count.EqualTo(flights));
            Rest(5);
            Assert.That((Shown, Bucks.Value, done.IsCompletedSuccessfully, Bucks.IsAnimationPlaying), Is.EqualTo(($"{150 + change}", 150 + change, true, false)));
        }
    }

    [Test]
    public void ALockedCounterGoesNoFurther()
    {
        Add(10);
        // The lock holds the count at 110, the amount at this moment, though the flight for the
        // next 5 still plays. NeedUpdate tells that 115 is waiting.
        Bucks.LockValue();
        Run.Play(() => Reward(5));
        Assert.That((Shown, Bucks.NeedUpdate), Is.EqualTo(("110", true)));
        Bucks.UnlockValue();
        Run.Play(() => Bucks.Apply(0.1f, 0, undo: false));
        Assert.That(Shown, Is.EqualTo("115"));
    }

    [Test]
    public void WhoAwaitsGoesOnBeforeTheValueIsApplied() => Run.Play(async () =>
    {
        // The code after the await runs inside the completion, before the bar stores its new
        // Value. A second reward begun there must build on the data, not on Value, to reach 110.
        await Reward(5);
        Assert.That(Bucks.Value, Is.EqualTo(100));
        await Reward(5);
        await Wait.NextFrame(Game.Running);
        Assert.That(Shown, Is.EqualTo("110"));
    });

    [Test]
    public void WithoutAFlightTheNumberIsStillBroughtUpToDate()
    {
        // Layer 3 gets no flight, which costs a warning but must not cost the player the count.
        Run.Play(() => Reward(5, layer: 3));
        Assert.That((Shown, Warnings.Count()), Is.EqualTo(("105", 1)));
        // Cups have no bar, so a change that asks for an animation must pass without one.
        Add(5, CurrencyBarUpdateType.Apply, Currency.Cups);
        Assert.That(MainTopBar.Get(Currency.Cups), Is.Null);
    }

    [Test]
    public void TheLevelBarFillsUpAndGoesOnFromZero()
    {
        GameConfig.Instance.FromJson("""{ "_levelsConfig": { "Levels": [{ "RequiredLikes": 0 }, { "RequiredLikes": 1000 }, { "RequiredLikes": 2000 }] } }""");
        var bar = MainTopBar.LevelBar;
        var fill = bar.Object.Find("Body/Fill")!.Get<Image>()!;
        Add(999, CurrencyBarUpdateType.ApplyInstantly, Currency.Likes);
        // 999 of 1000 would fill 0.999, but the bar stops at 0.94, so it doesn't look full before
        // the level is reached.
        Assert.That((TextOf(bar, "Amount"), fill.FillAmount), Is.EqualTo(("999", 0.94f)));

        // The second reward takes over the count of the first, whose task must complete all the
        // same.
        var replaced = Reward(1, currency: Currency.Likes);
        Run.Play(() => Reward(500, currency: Currency.Likes));
        Assert.That((TextOf(bar, "Amount"), TextOf(bar, "Level"), fill.FillAmount, replaced.IsCompletedSuccessfully), Is.EqualTo(("1.5k", "1", 1f, true)));
        Assert.That((Hears(Sounds.UI.followers_counter_on_top), Hears(Sounds.UI.crystal_count)), Is.EqualTo((true, false)));

        PlayerDataManager.SetLevel(2);
        // The 0.8 seconds split in two halves: up to full for level 1, then from zero for level 2.
        // At 0.6 the second half is half done, and 1500 lies midway between 1000 and 2000, so the
        // fill is 0.5 / 2 = 0.25.
        bar.Apply(0.8f, 0, undo: false).Forget();
        Rest(0.3);
        Assert.That((TextOf(bar, "Level"), fill.FillAmount), Is.EqualTo(("1", 1f)));
        Rest(0.3);
        Assert.That((TextOf(bar, "Level"), fill.FillAmount), Is.EqualTo(("2", 0.25f)).Within(0.01));
        Rest(0.3);
        Assert.That((TextOf(bar, "Amount"), fill.FillAmount, bar.NeedUpdate), Is.EqualTo(("1.5k", 0.5f, false)));
    }

    [Test]
    public void BeyondTheLastLevelTheEventsBarFillsUpOnce()
    {
        Run.Play(static async () =>
        {
            TrialPicnic.Start(takesAll: false);
            await Wait.Until(static () => AdditionalGridEventDataManager.IsEventRunning, Game.Running);
        });
        var bar = MainTopBar.EventExpBar;
        var fill = bar.Object.Find("Body/Fill")!.Get<Image>()!;
        TrialPicnic.ReachLevel(AdditionalGridEventDataManager.CurrentConfig!.Rewards.LastLevel);
        // Brings the bar level with the data, so that the next apply animates just the one level
        // beyond the last.
        bar.ApplyInstantlyForce();
        TrialPicnic.ReachLevel(AdditionalGridEventDataManager.CurrentLevel + 1);
        bar.Apply(0.8f, 0, undo: false).Forget();
        Rest(0.3);
        Assert.That(fill.FillAmount, Is.InRange(0.3, 0.95));
        Rest(0.2);
        // It stays full here, unlike the level bar, which starts again from zero in its second
        // half.
        Assert.That(fill.FillAmount, Is.EqualTo(1));
    }

    [Test]
    public void AnIconWithoutAGlowOnlyTwitches()
    {
        var (icon, sizes) = (Bucks.With("_addGlowVfx", null!).Object.Find("Body/Icon")!.Transform, new List<float>());
        // Samples the icon in every frame until the count completes, because the peak of the bump
        // lies between the moments a Rest would hit.
        for (var count = Reward(7); !count.IsCompleted; Run.Step())
            sizes.Add(icon.LocalScale.X);
        Assert.That(sizes.Max(), Is.InRange(1.05, 1.16));
        Assert.That(sizes[^1], Is.EqualTo(1));
    }
}

/*
 * Prepares the top bar for tests of counters and flights, and gives them short ways to change a
 * currency and to read what the player sees and hears.
 */
using Lumora.Data;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>The base of tests that show the whole top bar above a board, with 100 bucks and no other currency.</summary>
public abstract class CountersTest : ShellTest
{
    protected static BucksBar Bucks => MainTopBar.BucksBar;
    /// <summary>
    /// Throws unless exactly one flight is in the air, so using it is a check in itself.
    /// </summary>
    protected static CurrencyFx Flight => CurrencyFlyFx.Flights.Single();
    protected static string Shown => TextOf(Bucks, "Amount");

    /// <summary>
    /// Reads the log anew at each use, so it includes warnings written since.
    /// </summary>
    protected IEnumerable<string> Warnings => Run.Log.Where(e => e.Level == LogLevel.Warning).Select(e => e.Text);

    [SetUp]
    public void ShowAll()
    {
        TopBarScene.UnlockAll();
        PlayerDataManager.Set(100, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        Run.Play(() => MainTopBar.Instance!.DoShow(LayerHelper.Page, MainTopBarSettings.Default, showShop: true));
    }

    /// <summary>
    /// By default only the data changes and the bar keeps its old number, ready for an animation.
    /// </summary>
    protected static void Add(int amount, CurrencyBarUpdateType update = CurrencyBarUpdateType.None, Currency currency = Currency.Bucks) =>
        PlayerDataManager.Adjust(amount, currency, GamePlacement.Setup, update);

    protected static Task Reward(int amount, int layer = LayerHelper.Page, Currency currency = Currency.Bucks)
    {
        // The data must be ahead of the bar, or there would be nothing to count up to.
        Add(amount, currency: currency);
        return MainTopBar.Get(currency)!.ApplyWithEffects(new(2, -4, -1), layer, amount);
    }

    protected static string TextOf(BaseTopBar bar, string name) => bar.AllBelow<Text>().First(t => t.Name == name).Value;

    protected static bool Hears(SoundClip? clip) => Velmoran.SoundManager.SoundsAudio.Exists(a => a.AudioSource.Clip == clip);
}

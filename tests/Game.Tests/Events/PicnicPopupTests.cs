/*
 * Checks what the picnic's popups and its sign show: the fill of the tide, the time left, the
 * rewards with their marks and locks, and how popups close when the event ends. TrialPicnic starts
 * the event, and most tests then run as async code through Run.Play, waiting for a popup's state
 * before they read its views. Views are found by type below the popup on top, so it has to be
 * fully opened first.
 */
using Lumora.Events;
using Lumora.Localization;
using Lumora.Online;
using Lumora.Scenes;

namespace Lumora.Tests;

public class PicnicPopupTests : GameTest
{
    /// <summary>
    /// The first reward contains an Empty thing and the last premium reward holds three things, one
    /// more than the prize popup shows.
    /// </summary>
    private const string Levels = """
        { "_rewards": { "_checkpoints": { "_dictionary": [
          { "Key": 1, "Value": { "_expAmount": 10, "_mainReward": { "_currencyReward": ["Gems", 2], "_tokensReward": [["Empty", 1, 1], ["Battery", 1, 1]] }, "_premiumReward": { "_currencyReward": ["Gems", 30] } } },
          { "Key": 2, "Value": { "_expAmount": 20, "_mainReward": { "_tokensReward": [["EventEnergy", 1, 1]] }, "_premiumReward": { "_tokensReward": [["Battery", 1, 1], ["MagicWand", 1, 1], ["LootBox", 1, 1]] } } }
        ] } } }
        """;

    /// <summary>
    /// The values fit 0.15 plus 0.85 times the finished share of the four levels, once there is any
    /// experience. Half of level 1 gives 0.15 + 0.85 × 0.5 / 4 = 0.25625, and half of level 3 gives
    /// 0.15 + 0.85 × 2.5 / 4 = 0.68125. Without experience the fill is 0.
    /// </summary>
    [TestCase(1, 0, 0)]
    [TestCase(1, 0.5f, 0.25625f)]
    [TestCase(3, 0.5f, 0.68125f)]
    [TestCase(5, 0, 1)]
    public void TheTideRisesWithTheFirstExperienceAndThenByLevels(int level, float progress, float fill) =>
        Assert.That(BaseAdditionalGridEventRewardsPopupContent.GetFill(100, 4, level, progress), Is.EqualTo(fill).Within(1e-5f));

    /// <summary>
    /// The two largest units are shown, and a zero in the second one stays. In Japanese the word
    /// comes before its number in the order of reading.
    /// </summary>
    [TestCase("1.00:00:00", "en", "1 days 0 hours")]
    [TestCase("23:59:59", "en", "23 hours 59 minutes")]
    [TestCase("00:59:59", "en", "59 minutes 59 seconds")]
    [TestCase("1.00:00:00", "ja", "日 1 時間 0")]
    public void TheSignOnTheBeachTellsTheTimeInTwoNumbers(string left, string language, string words) => Run.Play(async () =>
    {
        // The texts are loaded for the language the platform reports, so the change has to be
        // complete before InitLanguage asks for it.
        await PKBridgeManager.Instance.Native.ChangeLanguage(language);
        TextLocalization.InitLanguage(Pellkit.getCurrentLanguage().ToSystemLanguage(), true);
        TrialPicnic.Start();
        var sign = await AdditionalGridEventDataManager.CurrentContent!.GetTaskElementContent(new SceneObject("Strip").Transform);
        var content = sign.Get<BaseAdditionalGridEventTaskElementContent>()!;
        content.Init();
        content.SetText(TimeSpan.Parse(left, System.Globalization.CultureInfo.InvariantCulture));
        // Reads the texts from top to bottom. Those at the same height keep the order in which
        // they are found.
        Assert.That(string.Join(' ', sign.AllBelow<Text>().OrderByDescending(static text => text.Transform.Position.Y).Select(static text => text.Value)), Is.EqualTo(words));
        content.OnReleased();
    });

    [Test]
    public void TheRewardsShowWhatIsTakenAndOpenTheirLocksWithTheTicket() => Run.Play(async () =>
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        TrialPicnic.Start(settings: Levels);
        TrialPicnic.ReachLevel(2);
        // Waits for popups from the start and the new level to go, so that the one on top later is
        // the one opened here.
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        await Wait.Seconds(8, Game.Running);

        BasePopup.Open<AdditionalGridEventRewardsPopup>(new Shop.PurchaseViewParam { IsUserCaused = true });
        await Wait.Until(static () => BasePopup.Top is { ViewState: ViewState.Opened }, Game.Running);
        // The rows are kept in an array and read again after the purchase, which shows that the
        // open popup updates them in place.
        AdditionalGridEventLevelView[] rows = [.. BasePopup.Top!.AllBelow<AdditionalGridEventLevelView>().OrderBy(static row => row.Level)];
        // Level 1 is done and its free reward taken. Level 2 has only been reached, so its reward
        // is still to come, and both premium rewards are locked.
        Assert.That(rows.Select(static row => (row.Level, row.DefaultReward.IsChecked, row.PremiumReward.IsChecked, row.PremiumReward.IsLocked)),
            Is.EqualTo([(1, true, false, true), (2, false, false, true)]));
        Assert.That(rows.Select(static row => row.DefaultReward.RewardsCount), Is.EqualTo([2, 1]), "an empty thing has no cell");

        AdditionalGridEventDataManager.OnTicketPurchasedSuccessfully(addRewards: false);
        await Wait.Seconds(1, Game.Running);
        // The ticket opens both locks, but only level 1 is marked as taken, as level 2 isn't
        // finished.
        Assert.That(rows.Select(static row => (row.PremiumReward.IsChecked, row.PremiumReward.IsLocked)), Is.EqualTo([(true, false), (false, false)]));

        await Popup.CloseAllAsync();
        BasePopup.Open<AdditionalGridEventInfoPopup>();
        await Wait.Until(static () => BasePopup.Top is { ViewState: ViewState.Opened }, Game.Running);
        Assert.That(BasePopup.Top!.GetBelow<AdditionalGridEventPrizePopup>()!.AllBelow<EventRewardView>().Count(), Is.EqualTo(2), "the grand prize shows two things at most");
        // Nothing closes the popup here except the end of the event.
        AdditionalGridEventDataManager.End();
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
    });

    [Test]
    public void AnInvitationThatComesWithTheEndGoesByItself() => Run.Play(async () =>
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        TrialPicnic.Start();
        var hasCome = false;
        // The event ends while the popup is still opening. Opened must be called all the same, and
        // the popup must then leave the stack.
        BasePopup.Open<AdditionalGridEventInfoPopup>(new() { Open = AdditionalGridEventDataManager.End, Opened = () => hasCome = true });
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        // Without this check the test would also pass if the popup had never come, because the
        // stack would be empty then too.
        Assert.That(hasCome);
    });
}

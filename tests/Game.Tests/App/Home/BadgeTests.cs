/*
 * Checks how notification counters add up and how the badges on the home screen's buttons show
 * them. One test works on bare counters; the others run inside AtHome, change the player's
 * currency, level or outfits, and compare the static counters with what a button's
 * NotificationView shows. A badge label moves over a fraction of a second, so the Pass before an
 * assertion decides which value is read.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Story;
using Lumora.Tutorials;
using static Lumora.ItemNotificationManager;

namespace Lumora.Tests;

public class BadgeTests : HomeTest
{
    /// <summary>
    /// Subscribe and Recalculate are empty, so Amount moves only when a test calls Set.
    /// </summary>
    private sealed class Counter : BaseItemNotification
    {
        public void Set(int amount) => Amount = amount;
        protected override void Subscribe() { }
        protected override void Recalculate() { }
    }

    [Test]
    public void ASetReportsEachChangeOfItsSumOnce()
    {
        var (chat, trends, heard) = (new Counter(), new Counter(), new List<int>());
        chat.Set(2);
        var set = new ItemNotificationSet(chat, trends).Init();
        set.ValueChanged += () => heard.Add(set.Amount);
        // With chat fixed at 2, the sums are 3, 3 and 2. The repeated 1 leaves the sum at 3 and
        // must raise no event, which is why two values are heard.
        foreach (var amount in (int[])[1, 1, 0])
            trends.Set(amount);
        Assert.That(heard, Is.EqualTo((int[])[3, 2]));
    }

    [Test]
    public void AnEmptyBadgeJumpsToItsNumberAndAFullOneCounts() => AtHome(async () =>
    {
        var (badge, counter) = (Home.ChatButton.NotificationView, new Counter());
        var label = badge.GetBelow<Text>()!;
        badge.Follow(counter);
        // Following the same counter a second time must leave the badge working as it did after
        // the first call.
        badge.Follow(counter);
        counter.Set(5);
        Assert.That(label.Value, Is.EqualTo("5"));
        await Pass(0.5);
        // From empty to 5 the label jumps without any wait. From 5 to 2 it counts down, so it
        // reads 3 after 0.15 seconds and has settled on 2, at full scale, after 0.35.
        counter.Set(2);
        await Pass(0.15);
        Assert.That(label.Value, Is.EqualTo("3"));
        await Pass(0.2);
        Assert.That((label.Value, label.Transform.WorldScale.X), Is.EqualTo(("2", 1f)));
        counter.Set(0);
        await Pass(0.5);
        Assert.That(label.Transform.WorldScale.X, Is.Zero);
    });

    [Test]
    public void AStoryWithinReachShowsEverywhereButOnThePhone() => AtHome(async () =>
    {
        Own(0, Currency.Stars);
        Own(10_000, Currency.Bucks);
        // The high level is needed to find a person with a next story and to get that story
        // downloaded. The level then drops to 1, so what is in reach depends on the configuration
        // set below.
        PlayerDataManager.SetLevel(50);
        var person = PersonManager.Persons.First(static person => person.IsUnlocked() && person.FindNextStory() is not null);
        await Until(() => EpisodesContentDownloader.IsDownloaded(person.FindNextStory()) is { IsCompleted: true, Result: true });
        PlayerDataManager.SetLevel(1);
        // The chosen story gets a first slice that costs 7 stars, while the default configuration
        // demands level 99. At level 1 this keeps stories without an entry of their own from
        // disturbing the counts.
        EpisodeConfigs.Instance.FromJson($$"""{ "_configs": { "_dictionary": [["{{person.FindNextStory()!.Id}}", { "_slices": [{ "RequiredStars": 7 }] }]] }, "_defaultConfig": { "_requiredLevel": 99 } }""");
        Own(6, Currency.Stars);
        // Measured at 6 stars, one short of the price, so the differences below come from the
        // seventh star alone.
        var before = Amounts();
        Own(7, Currency.Stars);
        Assert.That(Amounts().Zip(before, static (now, then) => now - then), Is.EqualTo((int[])[1, 1, 1, 0]));
        Assert.That(Home.ChatButton.NotificationView.CurrentValue, Is.EqualTo(1));

        static int[] Amounts() => [Chat.Amount, ItemNotificationManager.Home.Amount, HomeFromRoom.Amount, HomeFromChat.Amount];
    });

    [Test]
    public void TheDecorBadgeFollowsThePurseOnEveryPageAndNotWhileDecorMustWait() => AtHome(async () =>
    {
        var hall = HouseStorage.GetRoomTasksPackData(House.Room.Hall)!;
        var price = hall.GetCurrentPack()!.NotificationPrice;
        Own(price - 1, Currency.Bucks);
        Assert.That((ItemNotificationManager.Room.Amount, CurrentRoom.Amount), Is.EqualTo((0, 0)));

        await GoToBoard();
        var badge = BasePage.GetPage<MergePage>()!.HomeButton.NotificationView;
        // The decor button belongs to the page behind the board. Its badge must keep the old value
        // while the board's home button gains one, and it catches up after GoHome.
        var (before, hidden) = (badge.CurrentValue, Home.DecorButton.NotificationView.CurrentValue);
        Own(price, Currency.Bucks);
        await Pass(0.5);
        Assert.That((badge.CurrentValue, Home.DecorButton.NotificationView.CurrentValue), Is.EqualTo((before + 1, hidden)));
        await GoHome();
        Assert.That(Home.DecorButton.NotificationView.CurrentValue, Is.EqualTo(1));
        // Both the counter and the badge must drop to zero at once, since nothing waits between
        // this line and the assertion.
        TutorialController.IsDecorAvailable = false;
        Assert.That((ItemNotificationManager.Room.Amount, Home.DecorButton.NotificationView.CurrentValue), Is.EqualTo((0, 0f)));
    });

    [Test]
    public void ANewOutfitCountsButTheLookButtonDoesNotSaySo() => AtHome(async () =>
    {
        // Marking all categories as viewed first makes the outfit unlocked below the one new item,
        // so the expected counts are exact.
        SkinDataManager.MarkAsViewed(Enum.GetValues<SkinCategory>());
        var outfit = SkinManager.SetData("Duck")!.Items.First(static item => item.Category == SkinCategory.Suit);
        SkinDataManager.Unlock(outfit.Category, outfit.Skin);
        await Reopen();
        Assert.That((Wardrobe.Amount, Salon.Amount, Skins.Amount, Home.LookButton.NotificationView.CurrentValue), Is.EqualTo((1, 0, 1, 0f)));
    });
}

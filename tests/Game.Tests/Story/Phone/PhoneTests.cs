/*
 * Tests the phone page, where each person has a row of episode cards and one button that buys,
 * starts, replays or leads back. OnThePhone installs the trial stories, plays ahead to a known
 * state and opens the page before it runs the test. Two tests go through AtHome instead, because
 * they need a different state before the page opens. Row and Cards give the parts of a person's
 * row, and taps go to real screen positions, so the layout and the order of waiting steps matter.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;
using static Lumora.Scenes.TrialPhone;

namespace Lumora.Tests;

public sealed class PhoneTests : HomeTest
{
    [Test]
    public void RowsAreSortedAndBuiltAnewAtEachOpening() => OnThePhone(async () =>
    {
        await GoHome();
        // This is the second opening, as OnThePhone has opened the page already. Rows kept from
        // the first would show up as duplicates in the counts below.
        await OpenPhone();
        Assert.That(Phone.PersonItems.Select(static row => row.Person), Is.EqualTo(new[] { Person.Troy, Person.Zudo, Person.Brad, Person.Kris }));
        Assert.That(Phone.ListView.Count, Is.EqualTo(PersonManager.Persons.Count - 1 + 2), "all but Unknown, and two strangers");
        Assert.That(Phone.PersonItems.Select(static row => Cards(row.Person).Length), Is.EqualTo(new[] { 4, 4, 5, 4 }));
        Assert.That(Row(Person.Kris).ActionButton.Object.Active, Is.False);

        var next = Cards(Person.Zudo)[2];
        // The selected card is the next one to play. It stands in the middle of the row and is a
        // tenth wider than the others.
        Assert.That((next.IsSelected, next.Width), Is.EqualTo((true, Cards(Person.Zudo)[0].Width * 1.1f)));
        Assert.That(next.Position.X, Is.EqualTo(0).Within(0.01));
        Assert.That(next.GetBelow<SlicesProgressEpisodeListItemInfo>()!.AllBelow<Image>().Count(static image => image.Name == "Mark(Clone)"), Is.EqualTo(2));
        Assert.That(Shining(), Is.EqualTo(new[] { Cards(Person.Troy)[1] }));
        // Content exists only for some cards. The first one, two places from the centred third,
        // has none, while its direct neighbours have theirs.
        Assert.That(Cards(Person.Zudo).Select(static card => card.Element != null), Is.EqualTo(new[] { false, true, true, true }));
        Assert.That(Cards(Person.Kris).Select(static card => card.Element), Is.All.Null);
    });

    [Test]
    public void ASliceIsPaidOnceAndStaysBoughtWhenTheGameClosesDuringTheFlight()
    {
        OnThePhone(async () =>
        {
            Own(40, Currency.Stars);
            await Tap(Row(Person.Zudo).ActionButton);
            // The second tap falls into the flight of the stars. From 40 only 15 may go, and the
            // story has not started yet when the session ends.
            await Tap(Row(Person.Zudo).ActionButton);
            Assert.That((PlayerDataManager.Stars, StoryManager.Story), Is.EqualTo((25, (EpisodeConfig?)null)));
        });
        Restart();
        AtHome(async () =>
        {
            // PlayAhead is not called here, so the bought slice has to come from the save of the
            // first session.
            Install();
            await OpenPhone();
            await Tap(Row(Person.Zudo).ActionButton);
            await Until(static () => StoryOf(Begun).CompletedSliceCount == 2);
            await Player.See("Part\u00A03\u00A0of\u00A03: ready?");
            // Still 25: the button starts the slice that was bought before the restart and takes
            // nothing for it.
            Assert.That(PlayerDataManager.Stars, Is.EqualTo(25));
        });
    }

    [Test]
    public void AFreeChatIsSoldForNoStars() => OnThePhone(async () =>
    {
        Own(2, Currency.Stars);
        var button = Row(Person.Troy).ActionButton;
        // The old price is struck through and followed by the 0 that is charged.
        Assert.That(Words(button).Single(), Does.EndWith("</s>0"));
        await Tap(button);
        await Until(static () => StoryOf(ChatNext).IsFinishedOnce);
        // A price of nothing must still record the purchase of the slice, and both stars must
        // remain.
        Assert.That((PlayerDataManager.Stars, NarrativeDataManager.IsEpisodeSlicePurchased(ChatNext, 0)), Is.EqualTo((2, true)));
    });

    /// <summary>
    /// The price is tapped right after the home button and again a tenth of a second later, while
    /// the page is on its way out.
    /// </summary>
    [Test]
    public void WhoTurnsHomePaysForNoStoryAnyMore([Values(0, 0.1)] double later) => OnThePhone(async () =>
    {
        Own(40, Currency.Stars);
        // The place is noted while the page is still standing, since the button may not be found
        // any more once it closes.
        var price = Player.PlaceOf(Row(Person.Zudo).ActionButton.Object);
        await Player.Tap("HomeButton");
        await Pass(later);
        await Player.Tap(price);
        await Reach<MainPage>();
        // Gives a purchase that was wrongly begun the time to show in the stars or the story.
        await Pass(1);
        Assert.That((PlayerDataManager.Stars, StoryManager.Story), Is.EqualTo((40, (EpisodeConfig?)null)));
    });

    /// <summary>
    /// Ten stars are too few for Zudo's slice, which costs 15. Brad's next story is held back by
    /// the level, so the popup has to explain something else.
    /// </summary>
    [TestCase(Person.Zudo, FlowPopupConfig.FlowType.Stars)]
    [TestCase(Person.Brad, FlowPopupConfig.FlowType.Level)]
    public void WhatIsMissingIsExplainedAndNothingChanges(Person person, FlowPopupConfig.FlowType flow) => OnThePhone(async () =>
    {
        Own(10, Currency.Stars);
        Phone.ListView.Show(1, ListView.AnchorPosition.Center);
        Phone.ListView.Container.LocalPosition += new Vector3(0, 5, 0);
        await Pass(0.1);
        var content = Row(person).SelectedItem!.Element;
        await Tap(Row(person).ActionButton);
        await Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened });
        Assert.That(BasePopup.Get<FlowPopup>()!.ViewParam.FlowType, Is.EqualTo(flow));
        Assert.That((PlayerDataManager.Stars, person.FindNextStory()!.IsLastSlicePurchased, StoryManager.Story), Is.EqualTo((10, false, (EpisodeConfig?)null)));

        // The list is moved to its end behind the open popup. The card's content must be the same
        // object as before and not be released, although its row has scrolled away.
        Phone.ListView.ContainerNormalizedPosition = 1;
        await Pass(0.1);
        Assert.That(Row(person).SelectedItem!.Element, Is.Not.Null.And.SameAs(content), "kept behind the popup");
    });

    [Test]
    public void TheGoButtonLeadsBackToTheNextStoryAndReplaysAFinishedOne() => OnThePhone(async () =>
    {
        var (row, cards) = (Row(Person.Zudo), Cards(Person.Zudo));
        // Taps the card to the right of the centre, which comes after the next story and cannot be
        // played yet.
        await TapAt(6.5f, cards[3].Position.Y + 1);
        await Player.See("Finish the episode before this one.");
        Assert.That(Shining(), Is.EqualTo(new[] { cards[3] }));
        Assert.That(Words(row.ActionButton), Is.EqualTo(new[] { "Go" }));
        await Tap(row.ActionButton);
        await Pass(0.5);
        // The first use of the button only turns the row back to the next story, it does not start
        // anything.
        Assert.That(row.SelectedItem, Is.SameAs(cards[2]));
        Assert.That(cards[2].Position.X, Is.EqualTo(0).Within(0.01));

        await TapAt(-6.5f, cards[1].Position.Y + 1);
        var lessons = 0;
        // The action replaces one run of the button: the first Replay calls it and starts no
        // story, the second one starts the episode.
        row.RunEpisodeActionOnce = () => lessons++;
        await Player.Tap("Replay");
        Assert.That((lessons, StoryManager.Story), Is.EqualTo((1, (EpisodeConfig?)null)));
        await Player.Tap("Replay");
        await Until(static () => StoryManager.IsRunning);
        // A replay runs the story without a single slice chosen, which shows as the index -1.
        Assert.That((StoryManager.Story!.Id, StoryManager.Story.SliceIndex), Is.EqualTo((RewardWaiting, -1)));
    });

    [Test]
    public void ATapOnTheSelectedCardPointsAtItsButton() => OnThePhone(async () =>
    {
        var row = Row(Person.Zudo);
        // A pulse still running from the opening would spoil the size that is taken as the
        // measure.
        row.ActionButton.StopPunch();
        var before = row.ActionButton.GetBelow<Image>()!.Transform.WorldScale.X;
        await Tap(row.SelectedItem!);
        var sizes = new List<float>();
        // Twelve samples over 0.6 seconds catch the peak of the pulse, which a single look could
        // miss.
        for (var i = 0; i < 12; i++)
        {
            await Pass(0.05);
            sizes.Add(row.ActionButton.GetBelow<Image>()!.Transform.WorldScale.X);
        }
        Assert.That(sizes.Max(), Is.GreaterThan(before * 1.02f));
    });

    [Test]
    public void AllChoicesEarnTheirTokenOnce() => OnThePhone(async () =>
    {
        var card = Cards(Person.Zudo)[1];
        Row(Person.Zudo).EpisodesList.Center(card);
        var queue = GameService.MainGameContainer.TaskRewardsDataManager.Rewards;
        // The place is kept for both taps, since the label may be gone after the first. The second
        // tap must not bring another token.
        var place = Player.PlaceOf(await Player.See("Collect"));
        await Player.Tap(place);
        await Player.Tap(place);
        await Pass(1.5);
        Assert.That(queue.Count(static reward => reward is { TokenType: TokenType.Pie, TokenLevel: 4 }), Is.EqualTo(1));
        Assert.That((card.Element!.ItemInfo!.Name, card.Element.ItemInfo.Transform.Opacity), Is.EqualTo(("CompletedEpisode(Clone)", 1f)));
        // Besides the single token in the queue, the story itself has to remember that its reward
        // was taken.
        Assert.That(StoryOf(RewardWaiting).IsChoicesRewardCollected());
    });

    [Test]
    public void ABannerThatIsMissingGivesWayToTheDefaultOne() => AtHome(async () =>
    {
        Install();
        PlayAhead();
        // The banner is replaced before the page opens, which is why this test does not use
        // OnThePhone.
        Json.Overwrite(StoryOf(Begun), """{ "_bannerReference": "Stills/Nowhere" }""");
        await OpenPhone();
        // The first card is left out because it has no content and so no banner.
        var banners = Cards(Person.Zudo)[1..].Select(static card => card.GetBelow<EpisodeListItemContentView>()!.Get<Image>()!).ToList();
        // Waits until all three banners are fully faded in, as the sprite is settled only then.
        await Until(() => banners.TrueForAll(static banner => banner.Color.A == 1));
        // In card order: the story with the broken reference is the middle one and alone gets the
        // default banner.
        string[] expected = ["Stills/1_1/Banner", "EpisodeBanner_Default", "Stills/1_1/BannerBlurred"];
        Assert.That(banners.Select(static banner => banner.Sprite), Is.EqualTo(expected.Select(Resources.Load<Sprite>)));
    });

    // Each drag begins in one direction, and later goes further in the other one.
    [TestCase(-1, 0.1f, -2, 5, true)]
    [TestCase(-0.1f, 1, -5, 2, false)]
    public void TheListThatIsDraggedFirstKeepsTheFinger(float x1, float y1, float x2, float y2, bool cardsMove) => OnThePhone(async () =>
    {
        var (cards, rows) = (Row(Person.Zudo).EpisodesList, Phone.ListView);
        var (start, before) = (new Vector2(0.4f, cards.Position.Y), (cards.Container.LocalPosition.X, rows.Container.LocalPosition.Y));
        await Player.Drag(1, OnScreen(start), OnScreen(start + new Vector2(x1, y1)), OnScreen(start + new Vector2(x2, y2)));
        // The bounds leave room for the way lost before a drag is recognised: of 2 units more than
        // 1.5 must arrive in the cards, and of the 5 across less than 0.2 in the rows.
        Assert.That(before.X - cards.Container.LocalPosition.X, cardsMove ? Is.GreaterThan(1.5) : Is.LessThan(0.2));
        Assert.That(rows.Container.LocalPosition.Y - before.Y, cardsMove ? Is.LessThan(0.2) : Is.GreaterThan(1));
    });

    [Test]
    public void TheWheelTurnsTheRowsUnlessALessonHoldsThem([Values] bool canScroll) => OnThePhone(async () =>
    {
        var cards = Row(Person.Zudo).EpisodesList;
        var before = cards.Container.LocalPosition;
        Phone.ListView.CanScroll = canScroll;
        // The pointer is over a card, yet the wheel must move the list of rows and leave the cards
        // where they are.
        await Player.Scroll(Player.PlaceOf(Cards(Person.Zudo)[2].Object), -2);
        await Pass(1);
        Assert.That(cards.Container.LocalPosition, Is.EqualTo(before));
        // With CanScroll off the rows have to stay at the top, apart from rounding.
        Assert.That(Phone.ListView.ContainerNormalizedPosition, canScroll ? Is.GreaterThan(0.03) : Is.LessThan(0.001));
    });

    /// <summary>
    /// Looks at particles that are emitting now, so a shine that was stopped but still exists does
    /// not count.
    /// </summary>
    private static IEnumerable<EpisodeListElementAdapter> Shining() => Phone.PersonItems.SelectMany(static row => Cards(row.Person))
        .Where(static card => card.AllBelow<ParticleSystem>().Any(static particles => particles is { Name: "Shine", IsEmitting: true }));

    /// <summary>
    /// Takes a place in the plane z = 0 of the world, so tests can give distances in the units of
    /// the layout and not in pixels.
    /// </summary>
    private static Vector2 OnScreen(Vector2 place) => Phone.ListView.Camera!.WorldToScreen(new(place, 0)).AsVector2();

    private Task Tap(Component thing) => Player.Tap(Player.PlaceOf(thing.Object));
    private Task TapAt(float x, float y) => Player.Tap(OnScreen(new(x, y)));

    private async Task OpenPhone()
    {
        // Both waits let movements come to rest, before the button is tapped and before positions
        // on the page are read.
        await Pass(0.5);
        await Tap(Home.ChatButton);
        await Reach<PhonePage>();
        await Pass(0.3);
    }

    /// <summary>
    /// The order matters: the stories must be installed before progress in them can be set, and the
    /// page reads that progress when it opens.
    /// </summary>
    private void OnThePhone(Func<Task> play) => AtHome(async () =>
    {
        Install();
        PlayAhead();
        await OpenPhone();
        await play();
    });
}

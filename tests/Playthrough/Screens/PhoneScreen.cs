/*
 * Opens the phone from the main page, pictures both ends of its list, and in play starts the next
 * story of the person given by StoryPlay.Teller. Play scrolls to that person's row, checks that
 * the selected card is the expected story, presses the action button and waits until the story
 * takes over. When there is nothing to tell, or another card is selected, it goes home instead.
 * Disorder compares the marks on the cards with the row's selection.
 */
using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class PhoneScreen : KnownScreen<PhonePage>
{
    /// <summary>The height of the phone's head, in units of the world. The list goes on below it, where nothing can be tapped.</summary>
    private const float HeadHeight = 5.25f;

    public override async Task Show(Tour tour)
    {
        await tour.She.Follow(BasePage.GetPage<MainPage>()!.ChatButton);
        await tour.Picture<PhonePage>();
        await tour.She.Hand.Scroll(Player.PlaceOf(BasePage.GetPage<PhonePage>()!.ListView.Object), -40);
        await tour.Picture<PhonePage>("end");
    }

    public override IEnumerable<string> Disorder()
    {
        // A card must be marked exactly when it is the row's SelectedItem, so two marked cards, or
        // a selected one without its mark, are both reported.
        foreach (var row in BasePage.GetPage<PhonePage>()!.PersonItems)
            if (row.EpisodesList.Items.OfType<EpisodeListElementAdapter>().Any(card => card.IsSelected != (card == row.SelectedItem)))
                yield return $"the row of {row.Person} shows another card as selected than it sells";
    }

    /// <summary>Selects any card of the first row, and presses its button.</summary>
    public static async Task TryAnyCard(SensiblePlayer she, PhonePage phone, Random chance)
    {
        var row = phone.PersonItems[0];
        // Adapters without an Element are left out, as there is nothing to tap; with none left the
        // method does nothing.
        var cards = row.EpisodesList.Items.OfType<EpisodeListElementAdapter>().Where(static card => card.Element != null).ToList();
        if (cards.Count == 0)
            return;
        await she.Tap(cards[chance.Next(cards.Count)]);
        await Wait.RealSeconds(0.6, Game.Running);
        await she.Tap(row.ActionButton);
        await Wait.RealSeconds(2, Game.Running);
    }

    protected override async Task Play(SensiblePlayer she, PhonePage view)
    {
        if (she.AwaitsContent || StoryPlay.Teller is not { Person: var person })
        {
            await she.Follow(view.HomeButton);
            return;
        }

        await Wait.RealSeconds(1, Game.Running);
        var story = person.FindNextStory()!;
        var row = (PhoneListItem)view.FindViewByPerson(person)!;
        await she.ScrollTo(row.EpisodesList, view.ListView);
        // The reach is cut by the share of the list that the head covers: for a list 21 units high
        // it is 0.5 - 5.25 / 21 = 0.25.
        await she.ScrollTo(row.ActionButton, view.ListView, reach: 0.5f - HeadHeight / view.ListView.BoxCollider!.Bounds.Size.Y);
        // A newly opened phone has each person's next story selected. If another one is, the player opens the phone anew.
        if (row is not { SelectedItem.Element.Config: var shown, ActionButton: var go } || shown != story)
        {
            await she.Follow(view.HomeButton);
            return;
        }
        // The slice index counts from zero, so index 0 is reported as part 1.
        await she.Do(Deeds.Story, $"{story.Id}, part {story.LastUncompletedSliceIndex + 1}", 1, () => she.Tap(go), static () => StoryManager.Story != null);
        while (true)
        {
            // An SDK screen also ends this wait. It is looked past and the wait begins again,
            // while any other outcome ends the play.
            await SensiblePlayer.Await($"{story.Id} does not begin", () => StoryManager.Story == null || SensiblePlayer.Facing != view || SensiblePlayer.OpenSdkScreen != null);
            if (SensiblePlayer.OpenSdkScreen == null)
                return;
            await she.LookPastAds();
        }
    }
}

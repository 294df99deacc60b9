using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class PhoneScreen : KnownScreen<PhonePage>
{
    public override async Task Show(Tour tour)
    {
        await tour.She.Follow(BasePage.GetPage<MainPage>()!.ChatButton);
        await tour.Picture<PhonePage>();
        await tour.She.Hand.Scroll(Player.PlaceOf(BasePage.GetPage<PhonePage>()!.ListView.Object), -40);
        await tour.Picture<PhonePage>("end");
    }

    public override IEnumerable<string> Disorder()
    {
        foreach (var row in BasePage.GetPage<PhonePage>()!.PersonItems)
            if (row.EpisodesList.Items.OfType<EpisodeListElementAdapter>().Any(card => card.IsSelected != (card == row.SelectedItem)))
                yield return $"the row of {row.Person} shows another card as selected than it sells";
    }

    protected override async Task Play(SensiblePlayer she, PhonePage view)
    {
        if (StoryPlay.Teller is not { Person: var person })
        {
            await she.Follow(view.HomeButton);
            return;
        }

        await Wait.RealSeconds(1, Game.Running);
        var story = person.FindNextStory()!;
        // A fresh phone has her row on top and the story selected. If it was played with, she opens it anew.
        if (view.PersonItems[0] is not { SelectedItem.Element.Config: var shown, ActionButton: var go } || shown != story || view.ListView.ContainerNormalizedPosition > 0.01f)
        {
            await she.Follow(view.HomeButton);
            return;
        }
        await she.Do(Deeds.Story, $"{story.Id}, part {story.LastUncompletedSliceIndex + 1}", 1, () => she.Tap(go), static () => StoryManager.Story != null);
        await SensiblePlayer.Await($"{story.Id} does not begin", () => StoryManager.Story == null || SensiblePlayer.Facing != view);
    }
}

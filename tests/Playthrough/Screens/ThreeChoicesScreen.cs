/*
 * Lays a page of three made-up offers over a running episode, pictures it, then leaves the
 * episode. Play needs two turns for a choice: one selects the cheapest card, and the next follows
 * the button of the selected card.
 */
using Lumora.Heroine;
using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class ThreeChoicesScreen : KnownScreen<ThreeChoicesPage>
{
    public override async Task Show(Tour tour)
    {
        // This page is always opened over a scene, so an episode runs first.
        StoryManager.RunStory(EpisodeStorage.FindConfig("EpisodeStory_1_3")!, sliceIndex: 1);
        await SensiblePlayer.Await("No options come", static () => ChoicesScreen.IsAsking);
        await Page.OpenAsync<ThreeChoicesPage>(new ThreeChoicesPage.ThreeChoicesParam { Options = [Offer("Kite", 0), Offer("Duck", 25), Offer("Umbrella", 60)] });
        await tour.Picture<ThreeChoicesPage>();
        StoryManager.ExitFromEpisode();
        await SensiblePlayer.Await("The episode stays", static () => !StoryManager.IsRunning);
    }

    /// <summary>Takes the cheapest choice.</summary>
    protected override Task Play(SensiblePlayer she, ThreeChoicesPage view)
    {
        // An owned card counts as free whatever its price, so of the offers 0, 25 and 60 made
        // above the first is taken.
        var card = view.Panel.OptionButtons.MinBy(static card => card.Data.IsPurchased ? 0 : card.Data.Price)!;
        // The selection is read anew on each call, so a card that is not yet selected is only
        // tapped, not confirmed.
        return view.Panel.SelectedItem == card
            ? she.Follow(card.Button ?? card.PreviewButton)
            : she.Do(Deeds.Button, "a card", 1, () => she.Tap(card.PreviewButton), () => view.Panel.SelectedItem == card);
    }

    private static ThreeChoicesPage.ChoiceParam Offer(string prop, int price)
    {
        var (icon, picture) = (Recycler.Get<SpriteSkinIcon>()!, Resources.Load<Sprite>($"Episodes/Props/{prop}")!);
        // The longer side sets the scale, so that wide and tall props both fit: a picture 6.8 by
        // 3.4 gets 6.8 / 3.4 = 2.
        icon.SetSprite(picture, MathF.Max(picture.Bounds.Size.X, picture.Bounds.Size.Y) / 3.4f);
        return new() { Icon = icon, Price = price, IsPurchased = price == 0 };
    }
}

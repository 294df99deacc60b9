using Lumora.House;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Plays outfits and choices as a player would.</summary>
public static class TrialChoices
{
    public static ChoicesPage Page => BasePage.GetPage<ChoicesPage>()!;
    public static ThreeOptionsPanel Outfits => BasePage.GetPage<ChoiceSkinPage>()!.Panel;
    public static ChoicesItemView[] Options => [.. Page.ChoicesPanel.Items.Where(static option => option.Object.Active)];

    public static bool IsAsking => IsFree<ChoicesPage>() && Page.ChoicesPanel is { IsShowed: true, IsLocked: false };
    public static bool OffersOutfits => IsFree<ChoiceSkinPage>() && Outfits.IsShowed;

    /// <summary>The progress bar with a letter for each segment: g for green, r for red, o for open.</summary>
    public static string Bar => string.Concat(Page.Progress.Fills.Where(static fill => fill.Object.Active).Select(static fill => fill.IsGreen ? 'g' : fill.IsColoured ? 'r' : 'o'));

    public static async Task TryOutfit(this Player player, int card)
    {
        await Wait.Until(static () => OffersOutfits, Game.Running);
        await player.Tap(Player.PlaceOf(Outfits.OptionButtons[card].PreviewButton.Object));
        await Wait.Seconds(0.5, Game.Running);
    }

    public static async Task TakeOutfit(this Player player, int card)
    {
        await player.TryOutfit(card);
        await player.Tap(Player.PlaceOf((Outfits.OptionButtons[card].Button ?? BasePage.GetPage<ChoiceSkinPage>()!.SelectButton).Object));
    }

    /// <param name="position">The option's position among those on show.</param>
    public static async Task Pick(this Player player, int position)
    {
        await Wait.Until(static () => IsAsking, Game.Running);
        await player.Tap(Player.PlaceOf(Options[position].Button.Object));
    }

    /// <summary>Plays the running story or slice to its end: its chat, the first outfit, which the player must be able to pay, and right
    /// answers.</summary>
    public static async Task WinEpisode(this Player player)
    {
        await Wait.Until(static () => StoryManager.CurrentStory is { IsPlaying: true }, Game.Running);
        var story = StoryManager.CurrentStory!;
        while (story.IsPlaying)
        {
            if (BasePage.IsOpened<ChatPage>())
                await player.WinChat();
            else if (OffersOutfits)
                await player.TakeOutfit(0);
            else if (IsAsking)
                await player.Pick(Array.FindIndex(Options, static option => option.Data.IsCorrect));
            await Wait.Seconds(0.2, Game.Running);
        }
    }

    private static bool IsFree<T>() where T : BasePage => BasePage.IsOpened<T>() && !BasePage.OpenInProgress && BasePopup.Top == null && Scene.FindFirst<Blocker>() == null;
}

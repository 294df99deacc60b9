using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class ChoicesScreen : KnownScreen<ChoicesPage>
{
    /// <summary>How often the player gives a wrong answer, as a share of all.</summary>
    private const double Mischief = 0.3;

    private static ChoicesPanelView Panel => BasePage.GetPage<ChoicesPage>()!.ChoicesPanel;
    public static IEnumerable<ChoicesItemView> Options => Panel.Items.Where(static option => option.Object.Active);
    public static bool IsAsking => BasePage.IsOpened<ChoicesPage>() && Panel is { IsShowed: true, IsLocked: false } && Scene.FindFirst<Blocker>() == null;

    public static Task<bool> Pick(SensiblePlayer she, ChoicesItemView option) =>
        she.Do(option.Data.IsCorrect ? Deeds.Choice : Deeds.WrongChoice, option.Name, 2, () => she.Tap(option.Button), () => !IsAsking || option.Data.IsAds);

    public override async Task Show(Tour tour)
    {
        var she = tour.She;
        StoryManager.RunStory(EpisodeStorage.FindConfig("EpisodeStory_1_3")!, sliceIndex: 1);
        await SensiblePlayer.Await("No options come", static () => IsAsking);
        await tour.Picture<ChoicesPage>();
        await Pick(she, isCorrect: true);
        await Wait.Until(static () => BasePage.GetPage<ChoicesPage>()!.Progress.Fills[1].IsColoured, Game.Running);
        await tour.Picture<ChoicesPage>("verdict", rest: 0.4);
        await SensiblePlayer.Await("No options come", static () => IsAsking);
        await tour.Picture<ChoicesPage>("last");
        StoryManager.ExitFromEpisode();
        await SensiblePlayer.Await("The episode stays", static () => !StoryManager.IsRunning);
    }

    protected override Task Play(SensiblePlayer she, ChoicesPage view) =>
        IsAsking ? Pick(she, isCorrect: !she.FeelsLike(Mischief)) : Wait.RealSeconds(0.5, Game.Running);

    private static Task<bool> Pick(SensiblePlayer she, bool isCorrect) =>
        Pick(she, Options.OrderBy(static option => option.Data.IsAds).ThenBy(option => option.Data.IsCorrect != isCorrect).First());
}

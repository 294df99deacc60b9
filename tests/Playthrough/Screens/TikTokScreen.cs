/*
 * Films a trend on the page, pictures it before and during the film, and then plays on to the main
 * page. Pick is shared by Show, which films the right trend, and Play, which sometimes films a
 * wrong one. Both rely on IsAsking to tell when a card can be tapped.
 */
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class TikTokScreen : KnownScreen<TikTokPage>
{
    /// <summary>How often the player films the wrong trend, as a share of all.</summary>
    private const double Mischief = 0.25;

    private static ChoicesPanelView Panel => BasePage.GetPage<TikTokPage>()!.ChoicesPanelView;
    /// <summary>
    /// The page is checked first, because Panel reads the open page and would fail without one.
    /// </summary>
    private static bool IsAsking => SensiblePlayer.Facing is TikTokPage && Panel is { IsShowed: true, IsLocked: false } && !SensiblePlayer.IsHeldUp;

    public static Task<bool> Pick(SensiblePlayer she, bool isCorrect)
    {
        var card = Panel.Items.First(card => card.Object.Active && card.Data.IsCorrect == isCorrect);
        // The deed is done as soon as the panel stops asking, not when the film ends.
        return she.Do(isCorrect ? Deeds.Film : Deeds.WrongFilm, card.Name, 2, () => she.Tap(card.Button), static () => !IsAsking);
    }

    public override async Task Show(Tour tour)
    {
        DebugTrends.Play();
        await SensiblePlayer.Await("No trends come", static () => IsAsking);
        await tour.Picture<TikTokPage>();
        await Pick(tour.She, isCorrect: true);
        await tour.Picture<TikTokPage>("filming", rest: 2);
        // The film may bring a new level on the way.
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is MainPage);
    }

    /// <summary>
    /// While no trend can be picked the turn only waits half a second, as a tap would find no open
    /// panel.
    /// </summary>
    protected override Task Play(SensiblePlayer she, TikTokPage view) => IsAsking ? Pick(she, isCorrect: !she.FeelsLike(Mischief)) : Wait.RealSeconds(0.5, Game.Running);
}

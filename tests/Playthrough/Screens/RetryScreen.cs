/*
 * Opens the retry popup with a handler that closes it, and pictures it after 2.5 seconds; in play
 * the player follows the retry button.
 */
using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class RetryScreen : KnownScreen<RetryEpisodePopup>
{
    public override async Task Show(Tour tour)
    {
        var param = new RetryEpisodePopup.RetryEpisodePopupParam();
        param.Retry += BasePopup.CloseLast;
        BasePopup.Open<RetryEpisodePopup>(param);
        await Wait.Seconds(2.5, Game.Running);
        await tour.Picture<RetryEpisodePopup>();
    }

    protected override Task Play(SensiblePlayer she, RetryEpisodePopup view) => she.Follow(view.RetryButton);
}

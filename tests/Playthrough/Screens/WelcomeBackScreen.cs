/*
 * Pretends that the player was away for seven days, so that the gift opens. Play claims a waiting
 * gift before it tries to leave.
 */
using Lumora.Shop;

namespace Lumora.Playthrough;

public sealed class WelcomeBackScreen : KnownScreen<WelcomeBackPopup>
{
    public override Task Show(Tour tour)
    {
        WelcomeBackManager.Instance.Data = new() { LastExitTime = Clock.Now.AddDays(-7), LastEnterTime = Clock.Now };
        // The opening is not awaited, so the picture can be taken while the gift is still waiting.
        WelcomeBackManager.TryOpenGift().Forget();
        return tour.Picture<WelcomeBackPopup>(rest: 3);
    }

    protected override Task Play(SensiblePlayer she, WelcomeBackPopup view) => WelcomeBackManager.IsGiftWaiting
        ? she.Do(Deeds.WelcomeGift, view.Name, 1, () => she.Tap(view.BackButton!), static () => !WelcomeBackManager.IsGiftWaiting)
        : SensiblePlayer.IsHeldUp ? Wait.RealSeconds(0.3, Game.Running) : she.Leave(view);
}

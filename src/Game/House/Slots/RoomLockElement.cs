/*
 * Drives a padlock's skeleton animation and particles. Starting the loop runs Stir in the
 * background, and stopping it cancels the token and freezes the padlock. Both a new start and
 * DoHide stop the old loop first, so that two loops never play clips on the same animation.
 */
namespace Lumora.House;

/// <summary>The padlock of one part of a room. It moves while the player looks at it, and is frozen otherwise.</summary>
public sealed class RoomLockElement : Element
{
    private const float HoldTime = 0.35f, LeadIn = 0.4f, IdleInterval = 4.5f, OpenTime = 2.6f;

    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private ParticleSystem _parts = null!;
    [Stored] private ParticleSystem _partsStart = null!;

    private CancellationTokenSource? _stirring;

    public void StartLoopLockAnimation()
    {
        StopLoopLockAnimation();
        // Linked to Alive, so the loop ends with a stop or with the element, whichever comes
        // first.
        _stirring = CancellationTokenSource.CreateLinkedTokenSource(Alive);
        Stir(_stirring.Token).Forget();
    }

    public void StopLoopLockAnimation()
    {
        _stirring?.Cancel();
        _stirring?.Dispose();
        _stirring = null;
        _animation.Enabled = false;
    }

    public async Task DoHide()
    {
        Sounds.Home.unlock_area.PlaySound();
        _partsStart.Object.SetActive(false);
        // Must come before the opening clip: it disables the animation, which Play enables again,
        // and a loop still running would replace the clip.
        StopLoopLockAnimation();
        Play("RoomLockOpen", timeScale: 1);
        _parts.Play();
        await Wait.Seconds(OpenTime, Alive);
        _animation.Enabled = false;
    }

    private async Task Stir(CancellationToken token)
    {
        _partsStart.Stop(clear: true);
        _animation.ClearState();
        // The padlock keeps still while the house glides.
        Play("RoomLockAction", timeScale: 0);
        await Wait.Seconds(HoldTime, token);
        _animation.TimeScale = 1;
        await Wait.Seconds(LeadIn, token);
        _partsStart.Play();
        // Left only when a wait is cancelled. The first idle clip comes 0.35 + 0.4 + 4.5 = 5.25
        // seconds after the start, later ones every 4.5 seconds.
        while (true)
        {
            await Wait.Seconds(IdleInterval, token);
            // Away from the main page only the sound is left out; the clip still plays.
            if (BasePage.IsOpened<MainPage>())
                Sounds.Home.locked_area_loop.PlaySound();
            Play("RoomLockIdleAction", timeScale: 1);
        }
    }

    private void Play(string clip, float timeScale)
    {
        (_animation.Enabled, _animation.TimeScale) = (true, timeScale);
        _animation.SetAnimation(0, clip, false);
    }
}

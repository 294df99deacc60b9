using Lumora.Tutorials;

namespace Lumora.MiniGames;

/// <summary>Guidance on one of a game's things: a hand pulls it away and puts it back, again and again.</summary>
public sealed class TutorialTrashView : Element
{
    private const float PullTime = 1.25f, ReturnTime = 0.7f, HandSize = 0.85f;
    private static readonly Vector3 Grip = new(0.15f, 0, -2);

    [Stored] private ParticleSystem? _highlightVfx;
    /// <summary>How far the hand pulls the thing, in units of the world.</summary>
    [Stored] private Vector2 _offset;

    private TutorialHandView? _hand;

    public void DoStart()
    {
        ReleaseObjects();
        _hand = TutorialPool.Get<TutorialHandView>(TutorialElement.TutorialHandView)!;
        _hand.SetupToParent(this);
        _hand.Transform.LocalPosition = Grip;
        _hand.Transform.WorldScale = new(HandSize, HandSize, 1);
        if (_highlightVfx != null)
            _highlightVfx.Play();
        Pull(_hand, LocalPosition2D, Position2D + _offset).Forget();
    }

    public void Stop()
    {
        ReleaseObjects();
        if (_highlightVfx != null)
            _highlightVfx.Stop(clear: true);
        Transform.KillTweens();
    }

    /// <summary>Makes a change after which another camera shows the thing, and keeps the thing's place on the screen.</summary>
    public void KeepOnScreen(Action change)
    {
        var place = Camera?.WorldToScreen(Position);
        change();
        if (place is { } seen && Camera is { } camera)
            Position2D = camera.ScreenToWorld(seen).AsVector2();
    }

    protected override void OnDestroy() => ReleaseObjects();

    private async Task Pull(TutorialHandView hand, Vector2 from, Vector2 to)
    {
        while (_hand == hand)
        {
            await hand.DoShowAndPush();
            await Transform.MoveTo(to, PullTime).With(Eases.InOutSine).Completed(Alive);
            await hand.DoHideAndUp();
            await Transform.MoveLocalTo(from, ReturnTime).Completed(Alive);
        }
    }

    private void ReleaseObjects()
    {
        if (_hand == null)
            return;
        _hand.Hide();
        TutorialPool.Release(_hand);
        _hand = null;
    }
}

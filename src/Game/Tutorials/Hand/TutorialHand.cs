namespace Lumora.Tutorials;

/// <summary>The one hand that all lessons share. A further call sends it on from where it is.</summary>
public static class TutorialHand
{
    private static TutorialHandView? _hand;
    private static int _calls;

    public static Task DoPointTo(Component target) => DoPointTo(target, Vector2.Zero, 20);

    /// <summary>Lets the hand press a target again and again. The task ends when the hand stands there, or has found the target destroyed.</summary>
    public static async Task DoPointTo(Component target, Vector2 offset, float offsetZ)
    {
        if (await Take() is not { } hand)
            return;
        if (target == null)
        {
            await DoHide();
            return;
        }
        hand.StandBefore(target.Transform, new(offset, -offsetZ));
        hand.DoPoint();
    }

    /// <summary>Lets the hand drag between two places in the world. The result is null if the hand was sent elsewhere meanwhile.</summary>
    public static async Task<TutorialHandView?> DoPointAndMove(Vector2 from, Vector2 to, float duration)
    {
        if (await Take() is not { } hand)
            return null;
        hand.SetTarget(null);
        hand.Transform.Position = new(0, 0, -10);
        hand.DoPointAndMove(from, to, duration);
        return hand;
    }

    public static async Task DoHide()
    {
        _calls++;
        if (_hand is not { } hand)
            return;
        _hand = null;
        if (hand == null)
            return;
        // The lesson may end now, and outside of lessons its layer is not drawn.
        hand.Object.SetLayer(LayerHelper.MessageBox, withChildren: true);
        await hand.DoHide();
        TutorialPool.Release(hand);
    }

    /// <summary>Fetches the hand, from the pool if need be. The result is null if a later call has sent the hand elsewhere meanwhile.</summary>
    private static async Task<TutorialHandView?> Take()
    {
        var call = ++_calls;
        if (_hand == null)
        {
            _hand = TutorialPool.Get<TutorialHandView>(TutorialElement.TutorialHandView)!;
            _hand.Hide();
            _hand.Object.SetLayer(LayerHelper.Tutorial, withChildren: true);
        }
        else
        {
            await _hand.DoHide();
            _hand?.SkeletonViewTransform.SetLocalPositionXY(Vector2.Zero);
        }
        return call == _calls ? _hand : null;
    }
}

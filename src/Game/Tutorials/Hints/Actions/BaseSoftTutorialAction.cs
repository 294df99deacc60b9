namespace Lumora.Tutorials;

/// <summary>One hint on show, and the hand that it has borrowed.</summary>
public abstract class BaseSoftTutorialAction
{
    private const float Scale = 0.75f, DragTime = 1, Pause = 1, LongestFarewell = 1;
    /// <summary>Before what it points at.</summary>
    private const float Nearer = 10, NearerThanMany = 20;

    private TutorialHandView? _tutorialHand;
    private CancellationTokenSource? _cancellationTokenSource;

    /// <summary>What it points at is no longer to be seen.</summary>
    public event Action? Lost;

    public abstract void RunAction();

    public virtual void Stop()
    {
        _cancellationTokenSource?.Cancel();
        HideHint();
    }

    protected void DoHandPoint(Transform target, float below)
    {
        var hand = CreateHand(target);
        hand.Transform.LocalPosition -= new Vector3(0, below, 0);
        hand.DoPoint();
    }

    /// <summary>Drags again and again, and follows both ends where they go.</summary>
    protected void DoHandDrag(Transform container, Transform from, Transform to) =>
        DoDragSequence(CreateHand(container), from, to, Renew()).Forget();

    /// <summary>Points at one after the other.</summary>
    protected void DoHandPointMany(Transform container, Transform[] targets)
    {
        if (targets.Length > 0)
            DoPointManySequence(CreateHand(container), targets, Renew()).Forget();
    }

    private static bool IsShown(Transform target) => target != null && target.Object.Active;

    private CancellationToken Renew()
    {
        _cancellationTokenSource?.Cancel();
        return (_cancellationTokenSource = new()).Token;
    }

    // It hangs below what it points at: there it moves and scrolls along, and is drawn with that view.
    private TutorialHandView CreateHand(Transform target)
    {
        if (_tutorialHand == null)
        {
            _tutorialHand = TutorialPool.Get<TutorialHandView>(TutorialElement.TutorialHandView)!;
            _tutorialHand.Disabled += OnHandDisabled;
        }
        _tutorialHand.SetTarget(target);
        _tutorialHand.Object.SetupToParent(target.Object);
        _tutorialHand.Transform.LocalPosition = new(0, -0.25f, -Nearer);
        _tutorialHand.Transform.SetLocalScaleXY(Scale);
        return _tutorialHand;
    }

    private async Task DoDragSequence(TutorialHandView hand, Transform from, Transform to, CancellationToken token)
    {
        while (IsShown(from) && IsShown(to))
        {
            hand.Transform.SetPositionXY(from.Position.AsVector2());
            await hand.DoPushMoveAndHide(DragTime, to.Position.AsVector2(), loop: false).WaitAsync(token);
            await Wait.Seconds(Pause, token);
        }
        Lost.Raise();
    }

    private async Task DoPointManySequence(TutorialHandView hand, Transform[] targets, CancellationToken token)
    {
        for (var i = 0; IsShown(targets[i]); i = (i + 1) % targets.Length)
        {
            hand.Transform.Position = targets[i].Position - new Vector3(0, 0, NearerThanMany);
            await hand.DoPointOnce().WaitAsync(token);
        }
        Lost.Raise();
    }

    private void HideHint()
    {
        if (_tutorialHand is not { } hand)
            return;
        _tutorialHand = null;
        hand.Disabled -= OnHandDisabled;
        if (hand == null)
            return;
        if (hand.Object.Active)
            SayFarewell(hand).Forget();
        else
            TutorialPool.Release(hand);
    }

    // Alone, for what it hung below may go back to its own pool at any moment.
    private static async Task SayFarewell(TutorialHandView hand)
    {
        hand.Object.SetParent(null);
        await Task.WhenAny(hand.DoHide(), Wait.Seconds(LongestFarewell, Game.Running));
        TutorialPool.Release(hand);
    }

    // With what it pointed at, which has been hidden, destroyed or given back. The hand must not go along.
    private void OnHandDisabled()
    {
        if (Game.IsRunning)
            Lost.Raise();
    }
}

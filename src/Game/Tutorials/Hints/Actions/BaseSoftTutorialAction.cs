namespace Lumora.Tutorials;

/// <summary>One hint on show, and the hand that it has borrowed.</summary>
public abstract class BaseSoftTutorialAction
{
    private const float Scale = 0.75f, DragTime = 1, LongestFarewell = 1;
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

    protected void DoHandDrag(Transform container, Transform from, Transform to) => CreateHand(container).DoDrag(from, to, DragTime, () => Lost.Raise());

    /// <summary>Points at one after the other.</summary>
    protected void DoHandPointMany(Transform container, Transform[] targets)
    {
        if (targets.Length == 0)
            return;
        _cancellationTokenSource = new();
        DoPointManySequence(CreateHand(container), targets, _cancellationTokenSource.Token).Forget();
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

    private async Task DoPointManySequence(TutorialHandView hand, Transform[] targets, CancellationToken token)
    {
        for (var i = 0; targets[i] != null && targets[i].Object.Active; i = (i + 1) % targets.Length)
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

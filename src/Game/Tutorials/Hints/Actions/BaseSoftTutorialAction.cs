namespace Lumora.Tutorials;

/// <summary>One hint on show, with the hand that it borrows from the pool.</summary>
public abstract class BaseSoftTutorialAction
{
    private const float Scale = 0.75f, DragTime = 1, LongestFarewell = 1;
    /// <summary>How much nearer than its target the hand stands, in units of the world.</summary>
    private const float Nearer = 10;
    /// <summary>How much nearer than its targets the hand stands when it points at several in turn, in units of the world.</summary>
    private const float NearerThanMany = 20;

    private TutorialHandView? _tutorialHand;
    private CancellationTokenSource? _cancellationTokenSource;

    /// <summary>Raised when the target of the hint is hidden or destroyed.</summary>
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

    /// <summary>Lets the hand press several targets in turn, again and again.</summary>
    protected void DoHandPointMany(Transform container, Transform[] targets)
    {
        if (targets.Length == 0)
            return;
        _cancellationTokenSource = new();
        DoPointManySequence(CreateHand(container), targets, _cancellationTokenSource.Token).Forget();
    }

    // The hand becomes a child of its target, so that it moves, scrolls and is drawn with it.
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

    // The hand leaves its target first, because that may go back to its own pool at any moment.
    private static async Task SayFarewell(TutorialHandView hand)
    {
        hand.Object.SetParent(null);
        await Task.WhenAny(hand.DoHide(), Wait.Seconds(LongestFarewell, Game.Running));
        TutorialPool.Release(hand);
    }

    // The target has been hidden, destroyed or given back to its pool. The hand must not go with it.
    private void OnHandDisabled()
    {
        if (Game.IsRunning)
            Lost.Raise();
    }
}

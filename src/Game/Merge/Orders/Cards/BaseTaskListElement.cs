using Lumora.Story;

namespace Lumora.Merge;

/// <summary>
/// The base of the order strip's entries that show a customer behind the counter. An entry pops up when it comes, and shrinks when it leaves.
/// </summary>
public abstract class BaseTaskListElement : ListElement, Velmoran.ObjectPool.IReleasable
{
    /// <summary>
    /// How much nearer to the camera each <see cref="TaskPerson"/> is drawn than the one before, so that neighbouring customers never overlap in a
    /// mixed order.
    /// </summary>
    private const float DepthPerPerson = 0.01f;

    [Stored] private FadeGroup _fadeGroup = null!;
    /// <summary>The container of everything visible in the entry. It is animated, while the order strip moves the entry itself.</summary>
    [Stored] private Transform _container = null!;
    /// <summary>The customer's animation. It has a skin for each <see cref="TaskPerson"/>, by that name.</summary>
    [Stored] private SkeletonAnimation _characterAnimation = null!;
    [Stored] private string _animationName = "Idle";
    /// <summary>Objects that belong to one customer, and are shown only together with that person.</summary>
    [Stored] private SerializedDictionary<TaskPerson, SceneObject> _belongings = [];

    private Vector3 _containerDefaultLocalPos;
    private float _characterDepth;
    private Tween? _motion;

    public Transform Container => _container;
    /// <summary>Whether the entry is leaving the order strip or has left it. Showing it again resets this.</summary>
    public bool IsLeaving { get; private set; }

    /// <param name="callback">Called when the animation has ended. Without an animation it is never called.</param>
    public void Show(bool withAnimation, Action? callback)
    {
        _motion?.Kill();
        IsLeaving = false;
        OnShowStart();
        SetAlpha(withAnimation ? 0 : 1);
        _container.SetLocalScaleXY(withAnimation ? 0.3f : 1).SetLocalPosition(_containerDefaultLocalPos);
        if (!withAnimation)
            return;

        _container.SetLocalPositionX(_containerDefaultLocalPos.X - Width / 2);
        _motion = new Sequence()
            .Append(_fadeGroup.Fade(1, 0.133f, FadeElements.All).With(Eases.InOutSine))
            .Append(_container.DOScaleXY(1.07f, 0.166f).With(Eases.InOutSine))
            .Append(_container.DOScaleXY(0.95f, 0.1f).With(Eases.InOutSine))
            .Append(_container.DOScaleXY(1, 0.1f).With(Eases.InOutSine))
            .Insert(0.05, _container.MoveLocalXTo(_containerDefaultLocalPos.X, 0.2).With(Eases.InOutSine))
            .OnCompleted(callback + OnShowComplete)
            .BindTo(this);
    }

    /// <param name="callback">Called part of the way through, while the entry can still be seen.</param>
    public Tween Hide(Action callback)
    {
        _motion?.Kill();
        IsLeaving = true;
        return _motion = new Sequence()
            .Append(_container.DOScaleXY(0.85f, 0.234f))
            .Call(callback)
            .Append(_container.DOScaleXY(1.07f, 0.134f))
            .Append(_container.DOScaleXY(0.257f, 0.2f))
            .Join(_container.MoveLocalXTo(_container.LocalPosition.X - Width / 2, 0.2))
            .Join(_fadeGroup.Fade(0, 0.2f, FadeElements.All))
            .With(Eases.InOutSine)
            .BindTo(this);
    }

    public void SetAlpha(float value) => _fadeGroup.SetAlpha(value);

    public void SetPerson(TaskPerson person)
    {
        if (_characterAnimation.Skeleton.Data.FindSkin($"{person}") is null)
            person = default;
        _characterAnimation.SetLocalPositionZ(_characterDepth + (int)person * DepthPerPerson);
        _characterAnimation.Wear($"{person}");
        _characterAnimation.ClearState();
        foreach (var (owner, thing) in _belongings)
            thing.SetActive(owner == person);
        // The random start keeps neighbours from breathing and blinking in step.
        _characterAnimation.Update(Chance.Range(0, 0.9f * _characterAnimation.SetAnimation(0, _animationName, loop: true).Duration));
    }

    public void OnReleased() => Clear();

    protected virtual void Clear() => _container.LocalPosition = _containerDefaultLocalPos;
    protected virtual void OnShowStart() { }
    protected virtual void OnShowComplete() { }

    protected override void OnWake() => (_containerDefaultLocalPos, _characterDepth) = (_container.LocalPosition, _characterAnimation.Transform.LocalPosition.Z);
}

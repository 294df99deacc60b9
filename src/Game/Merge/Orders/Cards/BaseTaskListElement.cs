using Lumora.Story;

namespace Lumora.Merge;

/// <summary>An entry of the order strip with somebody behind the counter: slides in with a pop, and shrinks away.</summary>
public abstract class BaseTaskListElement : ListElement, Velmoran.ObjectPool.IReleasable
{
    /// <summary>For each value of <see cref="TaskPerson"/>, so that the parts of two neighbours never interleave.</summary>
    private const float DepthPerPerson = 0.01f;

    [Stored] private FadeGroup _fadeGroup = null!;
    /// <summary>All that is seen. The entry itself is moved by the strip.</summary>
    [Stored] private Transform _container = null!;
    /// <summary>Has a skin for each <see cref="TaskPerson"/>, by its name.</summary>
    [Stored] private SkeletonAnimation _characterAnimation = null!;
    [Stored] private string _animationName = "Idle";
    /// <summary>What comes with one person alone.</summary>
    [Stored] private SerializedDictionary<TaskPerson, SceneObject> _belongings = [];

    private Vector3 _containerDefaultLocalPos;
    private float _characterDepth;
    private Tween? _motion;

    public Transform Container => _container;
    /// <summary>From the start of its hide until it is shown again.</summary>
    public bool IsLeaving { get; private set; }

    /// <param name="callback">When the animation has ended; without one, never.</param>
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

    /// <param name="callback">Part of the way through, while the entry is still to be seen.</param>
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
        // Neighbours must not breathe and blink in step.
        _characterAnimation.Update(Chance.Range(0, 0.9f * _characterAnimation.SetAnimation(0, _animationName, loop: true).Duration));
    }

    public void OnReleased() => Clear();

    protected virtual void Clear() => _container.LocalPosition = _containerDefaultLocalPos;
    protected virtual void OnShowStart() { }
    protected virtual void OnShowComplete() { }

    protected override void OnWake() => (_containerDefaultLocalPos, _characterDepth) = (_container.LocalPosition, _characterAnimation.Transform.LocalPosition.Z);
}

namespace Lumora.Story;

/// <summary>A comet that crosses its place in the sky every few seconds, never twice on the same line.</summary>
public sealed class CometeView : Component
{
    [Stored] private Image _image = null!;
    /// <summary>The way from the comet's place to where a flight begins.</summary>
    [Stored] private Vector2 _offset;
    [Stored] private float _duration = 1;
    [Stored] private float _loopDelay = 3;

    private Vector3 _initialPos;

    protected override void OnWake()
    {
        _initialPos = _image.Transform.LocalPosition;
        Fly();
    }

    private void Fly()
    {
        var start = _offset * Chance.Range(0.75f, 1.25f) + new Vector2(2 * Chance.Value);
        _image.Color = _image.Color with { A = 0 };
        _image.Transform.LocalPosition = _initialPos + new Vector3(start, 0);
        new Sequence()
            .Append(_image.DOFade(1, _duration * 0.2f))
            .Join(_image.Transform.MoveLocalTo(_initialPos - new Vector3(start, 0), _duration).With(Eases.InSine))
            .Insert(_duration * 0.8f, _image.DOFade(0, _duration * 0.2f))
            .After(_loopDelay + Chance.Value)
            .OnCompleted(Fly)
            .EndWith(this);
    }
}

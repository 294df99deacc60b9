namespace Lumora.MiniGames;

/// <summary>The bucket to which the things from Nola's hair fly. Some of them stick out of it, and with the last one it turns over.</summary>
public sealed class PasteBucket : Component
{
    private const float HopTime = 0.28f, SnoreTime = 0.45f;

    [Stored] private Transform _bucket = null!;
    /// <summary>The pictures of the bucket: one standing upright, and one turned over.</summary>
    [Stored] private SceneObject _upright = null!, _over = null!;
    [Stored] private Transform _snore = null!;
    [Stored] private SoundClip? _thud;

    public void Receive(HairTrashView? thing, bool isLast)
    {
        if (thing is { Remains: { } remains })
        {
            remains.SetActive(true);
            remains.Transform.Change(scale: 1.2f, duration: 0.4f);
        }
        if (isLast)
            TurnOver().Forget();
        else
            _bucket.Change(scale: 1.12f, duration: 0.3f);
    }

    private async Task TurnOver()
    {
        await Wait.Seconds(0.35, Alive);
        await new Sequence()
            .Append(_bucket.MoveLocalTo(new Vector2(0, 2.4f), HopTime).With(Eases.OutQuad))
            .Join(_bucket.TurnTo(90, HopTime).With(Eases.InQuad))
            .BindTo(this).Ended(Alive);
        _upright.SetActive(false);
        _over.SetActive(true);
        _bucket.LocalAngles = new(0, 0, -90);
        await new Sequence()
            .Append(_bucket.MoveLocalTo(Vector2.Zero, HopTime).With(Eases.InQuad))
            .Join(_bucket.TurnTo(0, HopTime).With(Eases.OutQuad))
            .BindTo(this).Ended(Alive);
        _thud.PlaySound();
        HapticType.HeavyImpact.Vibrate();
        _bucket.Change(scale: 1.1f, duration: 0.4f);
        _snore.DOScaleXY(1.25f, SnoreTime).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }
}

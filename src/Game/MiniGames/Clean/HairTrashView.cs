namespace Lumora.MiniGames;

/// <summary>Something in the heroine's hair.</summary>
public sealed class HairTrashView : BaseTrashView
{
    private const float TwitchTime = 0.5f, TwitchAngle = 7;

    [Stored] private SoundClip? _voice;
    /// <summary>What one still sees of it in the bucket.</summary>
    [Stored] private SceneObject? _remains;
    /// <summary>He sleeps too soundly to be had before everything else is out.</summary>
    [Stored] private bool _isLast;

    private Tween? _twitch;

    public SoundClip? Voice => _voice;
    public SceneObject? Remains => _remains;
    public bool IsLast => _isLast;
    /// <summary>It only stirs when it is touched.</summary>
    public bool IsStuck { get; set; }

    public override void OnDown(InputPoint point)
    {
        if (IsStuck)
            Stir();
        else
            base.OnDown(point);
    }

    public override void OnClick()
    {
        if (!IsStuck)
            base.OnClick();
    }

    private void Stir()
    {
        if (_twitch is { IsRunning: true })
            return;
        _voice.PlaySound();
        HapticType.LightImpact.Vibrate();
        _twitch = Tween.Progress(share => Rotation = new(0, 0, TwitchAngle * (1 - share) * MathF.Sin(share * 3 * MathF.Tau)), TwitchTime).BindTo(this);
    }
}

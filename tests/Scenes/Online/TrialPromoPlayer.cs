using Lumora.Online;

namespace Lumora.Scenes;

/// <summary>Stands in for a player of clips: shows the shipped drawing of the clip's name, and a star that crosses it.</summary>
[Needs(typeof(Image))]
public sealed class TrialPromoPlayer : PromoPlayer
{
    private const float Distance = 2.6f;

    [Stored] private Transform _star = null!;

    private bool _isPlaying;

    public override bool IsPlaying => _isPlaying;

    public override void Play()
    {
        if (Resources.Load<Sprite>($"Splash/{Path.GetFileNameWithoutExtension(Source).Split('_')[^1]}") is not { } drawing)
        {
            Fail($"{Path.GetFileName(Source)} is no film");
            return;
        }
        Get<Image>()!.Sprite = drawing;
        _isPlaying = true;
    }

    public override void Stop() => _isPlaying = false;

    protected override void OnUpdate()
    {
        if (_isPlaying)
            _star.LocalPosition = new(Distance * MathF.Sin((float)Clock.RealTime), 2, -0.01f);
    }
}

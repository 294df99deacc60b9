using Lumora.Merge;

namespace Lumora;

/// <summary>A token that flies across the screen with a trail.</summary>
public sealed class FlightTokenView : Component
{
    public const string Key = nameof(FlightTokenView);

    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;
    [Stored] private ParticleSystem _trailPS = null!;

    public float SpriteAlpha { get => _tokenSpriteElement.Icon.Color.A; set => _tokenSpriteElement.SetAlpha(value); }

    public void Init(TokenType type, int level)
    {
        _tokenSpriteElement.LoadIcon(type, level).Forget();
        SpriteAlpha = 1;
    }

    public void PlayVFX() => _trailPS.Play();
    /// <summary>Ends the token's trail, whose last particles fade by themselves.</summary>
    public void StopVFX() => _trailPS.Stop();
}

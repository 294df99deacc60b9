namespace Lumora.Merge;

// The classes in this file stand on the root of the templates below "AnimatedTokens/", and name their parts.

public abstract class BaseAnimatedTokenData : Component
{
    [Stored] private TokenType _tokenType;

    public TokenType TokenType => _tokenType;
}

/// <summary>The root of the template "{type}_Animation", with the animated figure that is shown in place of the chain's pictures.</summary>
public class AnimatedTokenData : BaseAnimatedTokenData
{
    [Stored] private SkeletonAnimation _animation = null!;

    public SkeletonAnimation Animation => _animation;
}

/// <summary>The root of a cleaner's template, "{type}_Animation_Run_{level}".</summary>
public sealed class TokenCleanerAnimation : AnimatedTokenData
{
    [Stored] private Transform? _separatedObject;

    public Transform? SeparatedObject => _separatedObject;
}

/// <summary>The root of an obstacle's template, "{type}_Animation_Run_{level}".</summary>
public sealed class TokenObstacleAnimation : AnimatedTokenData
{
    [Stored] private Image? _spawnVfx;
    [Stored] private Transform? _boneFollower;

    public Image? SpawnVfx => _spawnVfx;
    public Transform? BoneFollower => _boneFollower;
}

/// <summary>The root of the template of an obstacle's waste, "{type}_Animation_Run".</summary>
public sealed class TokenObstacleWasteAnimation : AnimatedTokenData;

/// <summary>The root of a loot box's template, "{type}_Animation_Open_{level}".</summary>
public sealed class TokenLootBoxAnimation : AnimatedTokenData
{
    [Stored] private ParticleSystem? _startGlowVfx, _glowVfx;

    public ParticleSystem? StartGlowVfx => _startGlowVfx;
    public ParticleSystem? GlowVfx => _glowVfx;
}

/// <summary>The root of the template with a firework's effects, "{type}_Effects".</summary>
public sealed class TokenFireworkEffects : BaseAnimatedTokenData
{
    private const float TrailDelay = 0.4f;

    [Stored] private ParticleSystem _wickVfx = null!, _trailVfx = null!;

    public void PlayFlightStart()
    {
        _wickVfx.Play();
        DelayedCall.Run(this, TrailDelay, () => _trailVfx.Play());
    }

    /// <summary>Stops both effects. Particles that are already in the air burn out.</summary>
    public void Stop()
    {
        _wickVfx.Stop();
        _trailVfx.Stop();
    }
}

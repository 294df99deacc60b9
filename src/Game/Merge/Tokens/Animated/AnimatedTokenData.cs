namespace Lumora.Merge;

// What stands on the root of the templates below "AnimatedTokens/", and names their parts.

public abstract class BaseAnimatedTokenData : Component
{
    [Stored] private TokenType _tokenType;

    public TokenType TokenType => _tokenType;
}

/// <summary>"{type}_Animation": the skeleton that stands in for the chain's pictures.</summary>
public class AnimatedTokenData : BaseAnimatedTokenData
{
    [Stored] private SkeletonAnimation _animation = null!;

    public SkeletonAnimation Animation => _animation;
}

/// <summary>"{type}_Animation_Run_{level}" of a cleaner.</summary>
public sealed class TokenCleanerAnimation : AnimatedTokenData
{
    [Stored] private Transform? _separatedObject;

    public Transform? SeparatedObject => _separatedObject;
}

/// <summary>"{type}_Animation_Run_{level}" of an obstacle.</summary>
public sealed class TokenObstacleAnimation : AnimatedTokenData
{
    [Stored] private Image? _spawnVfx;
    [Stored] private Transform? _boneFollower;

    public Image? SpawnVfx => _spawnVfx;
    public Transform? BoneFollower => _boneFollower;
}

/// <summary>"{type}_Animation_Run" of an obstacle's waste.</summary>
public sealed class TokenObstacleWasteAnimation : AnimatedTokenData;

/// <summary>"{type}_Animation_Open_{level}" of a loot box.</summary>
public sealed class TokenLootBoxAnimation : AnimatedTokenData
{
    [Stored] private ParticleSystem? _startGlowVfx, _glowVfx;

    public ParticleSystem? StartGlowVfx => _startGlowVfx;
    public ParticleSystem? GlowVfx => _glowVfx;
}

/// <summary>"{type}_Effects" of a firework.</summary>
public sealed class TokenFireworkEffects : BaseAnimatedTokenData
{
    private const float TrailDelay = 0.4f;

    [Stored] private ParticleSystem _wickVfx = null!, _trailVfx = null!;

    public void PlayFlightStart()
    {
        _wickVfx.Play();
        DelayedCall.Run(this, TrailDelay, () => _trailVfx.Play());
    }

    /// <summary>What is in the air burns out.</summary>
    public void Stop()
    {
        _wickVfx.Stop();
        _trailVfx.Stop();
    }
}

using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>One kind of thing out of a room's box.</summary>
public sealed class RewardBoxRewardView : Component
{
    public const string Key = "RewardBoxRewardView";

    [Stored] private TokenSpriteElementWithTooltip _icon = null!;
    [Stored] private Text _modifier = null!;
    [Stored] private BaseUiAnimation _animations = null!;
    [Stored] private ParticleSystem _glowVfx = null!;

    /// <summary>It stays unseen until it appears.</summary>
    public void Init(TokenInfo info, int amount)
    {
        _modifier.Value = $"x{amount}";
        _icon.LoadIcon(info.Type, info.Level, 1.3f).Forget();
        // A thing with nothing to tell lets the tap through, which then claims.
        _icon.Get<BoxCollider2D>()!.Enabled = !string.IsNullOrEmpty(TokensConfig.GetConfig(info.Type, info.Level)?.ToolTip());
        _glowVfx.Stop(clear: true);
        _animations.Hide();
    }

    /// <param name="place">In its parent.</param>
    public async Task Appear(Vector3 place, float delay)
    {
        Transform.LocalPosition = place;
        await Wait.Seconds(delay, Alive);
        Sounds.UI.prize_flies_out.PlaySound();
        _glowVfx.Play();
        await _animations.DoShow(0);
    }
}

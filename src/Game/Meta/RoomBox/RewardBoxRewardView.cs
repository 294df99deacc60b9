using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Some tokens of one kind out of a room's box.</summary>
public sealed class RewardBoxRewardView : Component
{
    public const string Key = "RewardBoxRewardView";

    [Stored] private TokenSpriteElementWithTooltip _icon = null!;
    [Stored] private Text _modifier = null!;
    [Stored] private BaseUiAnimation _animations = null!;
    [Stored] private ParticleSystem _glowVfx = null!;

    /// <summary>Fills the view, which stays invisible until <see cref="Appear"/>.</summary>
    public void Init(TokenInfo info, int amount)
    {
        _modifier.Value = $"x{amount}";
        _icon.LoadIcon(info.Type, info.Level, 1.3f).Forget();
        // A token without a tooltip lets the tap through, which then claims the box.
        _icon.Get<BoxCollider2D>()!.Enabled = !string.IsNullOrEmpty(TokensConfig.GetConfig(info.Type, info.Level)?.ToolTip());
        _glowVfx.Stop(clear: true);
        _animations.Hide();
    }

    /// <param name="place">The view's place in its parent.</param>
    public async Task Appear(Vector3 place, float delay)
    {
        Transform.LocalPosition = place;
        await Wait.Seconds(delay, Alive);
        Sounds.UI.prize_flies_out.PlaySound();
        _glowVfx.Play();
        await _animations.DoShow(0);
    }
}

/*
 * Shows one currency or token reward as a picture with an amount. LevelUpPopup takes a view from
 * the pool, calls one of the Set overloads and keeps the view only if that returns true. Set
 * leaves the animations hidden, and the popup shows them later, each view a little after the one
 * before. Subclasses change the text colours by overriding GetTextColor.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>One reward of a level. Once filled, it stays invisible until its <see cref="AnimationsSet"/> is shown.</summary>
public class LevelUpRewardView : ListElement
{
    public const string Key = "LevelUpRewardView";

    /// <summary>The scale of a token's picture.</summary>
    private const float IconSize = 1.5f;

    [Stored] private TokenSpriteElementWithTooltip _icon = null!;
    [Stored] private Text _count = null!;
    [Stored] private ParticleSystem _partyVfx = null!;
    [Stored] private SerializedDictionary<Currency, Sprite> _currencySprites = [];
    [Stored] private float _currencySize;

    [field: Stored] public AnimationsSet AnimationsSet { get; private set; } = null!;

    /// <summary>Shows a currency. Returns false if that has no picture here.</summary>
    public bool Set(LevelCurrencyReward reward)
    {
        // Checked before anything is changed; on false the popup puts the view back into the pool.
        if (!_currencySprites.TryGetValue(reward.Type, out var picture))
        {
            Log.Warning($"[LevelUpRewardView] {reward.Type} has no picture and is left out");
            return false;
        }

        _icon.ShowInstead(picture, _currencySize);
        // Both overloads set this, since a reused view may have shown the other kind of reward
        // before.
        _icon.IsClickEnabled = false;
        SetupText($"+{reward.Amount}", GetTextColor(reward));
        AnimationsSet.Hide();
        return true;
    }

    /// <summary>Shows a token. Its picture may appear later.</summary>
    public bool Set(LevelTokenReward reward)
    {
        // The load is not awaited, so true does not mean that the picture is there yet.
        _icon.LoadIcon(reward.Type, reward.Level, IconSize).Forget();
        _icon.IsClickEnabled = true;
        SetupText($"x{reward.Amount}", GetTextColor(reward));
        AnimationsSet.Hide();
        return true;
    }

    protected virtual (Color32 color, Color32 outline) GetTextColor(LevelCurrencyReward reward) => reward.GetTextColor();
    protected virtual (Color32 color, Color32 outline) GetTextColor(LevelTokenReward reward) => reward.GetTextColor();

    /// <summary>
    /// Tied to the start of the animation and not to Set, so that filling a hidden view plays
    /// nothing.
    /// </summary>
    protected override void OnWake() => AnimationsSet.ShowStart += () =>
    {
        _partyVfx.Play();
        Sounds.UI.prize_flies_out.PlaySound();
    };

    private void SetupText(string amount, (Color32 color, Color32 outline) colors)
    {
        _count.Value = amount;
        _count.Color = colors.color;
        _count.SetOutline(colors.outline);
    }
}

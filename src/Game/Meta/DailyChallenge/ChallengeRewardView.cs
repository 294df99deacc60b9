/*
 * Shows a reward's amount at once and its icon only when the sprite has loaded, and remembers the
 * reward for a tap on the button.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>A reward of the daily challenge with its amount. If it has a button, a tap shows the token's tooltip.</summary>
public sealed class ChallengeRewardView : Component
{
    [Stored] private Image _icon = null!;
    [Stored] private Text _amount = null!;
    [Stored] private Button? _button;

    private ChallengeReward _reward = new();

    public Image Icon => _icon;
    public Text Amount => _amount;

    /// <inheritdoc cref="ChallengeReward.LoadIcon"/>
    public async Task Show(ChallengeReward reward, bool isTask)
    {
        _reward = reward;
        _amount.Value = reward.GetAmountText();
        _amount.SetOutline(reward.IsToken || !reward.IsCurrency ? reward.TokenReward.OutlineColor : reward.CurrencyReward.Type.OutlineColor());
        _icon.MeshRenderer.Enabled = false;
        // Another reward can be shown while an icon loads. If B replaces A meanwhile, A's sprite
        // fails this comparison and is dropped, and the icon waits for B's.
        if (await reward.LoadIcon(isTask, Alive).WaitAsync(Alive) is { } picture && reward == _reward)
            (_icon.Sprite, _icon.MeshRenderer.Enabled) = (picture, true);
    }

    protected override void OnWake()
    {
        if (_button != null)
            _button.Click += ShowTooltip;
    }

    private void ShowTooltip()
    {
        // A tap does nothing for a currency reward, or before the first call of Show.
        if (_reward is { IsToken: true, TokenReward: var token })
            token.ShowTooltip(TooltipParams.BoundsOf(_button!));
    }
}

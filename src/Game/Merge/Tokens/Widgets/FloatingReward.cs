namespace Lumora.Merge;

/// <summary>
/// An icon that rises from the picture of a reward, fades out, and returns to the <see cref="AddressableRecycler"/> by itself. The caller sets its
/// parent, position and layer.
/// </summary>
public sealed class FloatingReward : Element, Velmoran.UI.IReceivable
{
    public const string Key = "FloatingReward";

    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private Text _amount = null!;
    [Stored] private FadeGroup _fadeGroup = null!;

    /// <summary>Lets a copy of the shown token rise from its icon, to show that the player has got one. Input is blocked meanwhile.</summary>
    public static async Task RiseFrom(TokenSpriteElement icon, Color outlineColor)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var use = icon.Alive;
        var reward = await AddressableRecycler.Get<FloatingReward>(Key);
        if (reward == null || use.IsCancellationRequested)
        {
            AddressableRecycler.Release(reward);
            return;
        }
        reward.SetupToParent(icon);
        reward.Transform.SetLocalPositionZ(-5);
        await reward.Play(icon.IconSprite, 1, outlineColor, icon.IconSize.X / icon.Icon.NativeSize.X).Ended(use);
    }

    /// <param name="sprite">The picture to show, or null to keep the present one.</param>
    /// <param name="sizeModifier">The scale of the picture's own size.</param>
    public Tween Play(Sprite? sprite, int amount, Color outlineColor, float sizeModifier)
    {
        if (sprite != null)
            _icon.Icon.Sprite = sprite;
        _icon.SetNativeSize(sizeModifier);
        _icon.ShowIcon();
        _fadeGroup.SetAlpha(1);
        _amount.Value = $"x{amount}";
        _amount.SetOutline(outlineColor);
        _amount.Transform.SetLocalPositionY(_icon.Transform.LocalPosition.Y - _icon.IconSize.Y / 2);

        var flight = new Sequence()
            .Append(Transform.MoveLocalTo(LocalPosition2D + new Vector2(0, 3), 0.4f).With(Eases.OutQuart))
            .Join(ShowText())
            .Append(_fadeGroup.Fade(0, 0.2f, FadeElements.All))
            .BindTo(this);
        GiveBackAfter(flight).Forget();
        return flight;
    }

    public async Task Play(TokenInfo data, int amount, Color outlineColor, float sizeModifier)
    {
        await _icon.LoadIcon(data.Type, data.Level, sizeModifier).WaitAsync(Game.Running);
        await Play((Sprite?)null, amount, outlineColor, sizeModifier).Ended(Game.Running);
    }

    public void OnReceived()
    {
        _fadeGroup.SetAlpha(0);
        _amount.SetAlpha(0);
        _amount.Transform.SetLocalScaleXY(0);
    }

    private Sequence ShowText() => new Sequence()
        .Append(_amount.Transform.DOScaleXY(1.3f, 0.2f).With(Eases.InOutSine))
        .Join(_amount.DOFade(1, 0.3f))
        .Append(_amount.Transform.DOScaleXY(0.95f, 0.08f))
        .Append(_amount.Transform.DOScaleXY(1, 0.08f));

    // The flight also ends when its tile goes back to a pool. If the reward stayed there, it would appear again with the tile.
    private async Task GiveBackAfter(Tween flight)
    {
        await flight.Ended(Game.Running);
        if (this != null && Parent != AddressableRecycler.Instance.Root)
            AddressableRecycler.Release(this);
    }
}

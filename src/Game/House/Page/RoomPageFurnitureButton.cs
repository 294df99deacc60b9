namespace Lumora.House;

/// <summary>The brush button, which leads back to the part of the room where the pins are. It takes taps only while it is fully shown.</summary>
public sealed class RoomPageFurnitureButton : NiceUiButton
{
    [Stored] private BaseUiAnimation _animator = null!;

    private bool _isShown;

    /// <summary>Raised when the button is tapped, before its click.</summary>
    public event Action? Select;

    public override void OnClick()
    {
        Select.Raise();
        base.OnClick();
    }

    /// <summary>Shakes the button when there is nothing to lead to.</summary>
    public void Refuse()
    {
        Sounds.Merge.board_full.PlaySound();
        // The next press ends the shaking early.
        Container.DoShakeFrom(default, new(0.25f, 0), 0.5f, phases: 7).OnKilled(() => Container.SetLocalPositionXY(default));
    }

    public async Task DoShow()
    {
        _isShown = true;
        await _animator.DoShow(0);
        Collider?.Enabled = _isShown;
    }

    public Task DoHide()
    {
        _isShown = Collider!.Enabled = false;
        return _animator.DoHide(0);
    }

    public void HideAtOnce()
    {
        _isShown = Collider!.Enabled = false;
        _animator.Hide();
    }
}

/*
 * Swaps two looks of one arrow over a shared backdrop. The manager shows it once, then changes its
 * look as the part changes, and taps get through only after the showing has ended.
 */
namespace Lumora.House;

/// <summary>The arrow to a neighbouring part of the room. It has its "active" look at the room's end, where it leads nowhere.</summary>
public sealed class RoomPagePartView : Component
{
    [Stored] private BaseUiAnimation _animationIndependent = null!, _animationActive = null!, _animationNormal = null!;
    [Stored] private BaseButton _button = null!;

    /// <summary>
    /// Null while hidden. It then equals neither look, so the next SwitchState plays its animations
    /// instead of returning early.
    /// </summary>
    private bool? _state;

    public event Action? Click { add => _button.Click += value; remove => _button.Click -= value; }

    public async Task DoShow(bool active)
    {
        await Task.WhenAll(_animationIndependent.DoShow(0), SwitchState(active));
        // A hide during the wait has set the state to null, and the button then stays off although
        // this showing ends later.
        _button.Collider?.Enabled = _state.HasValue;
    }

    public Task SwitchState(bool active)
    {
        if (_state == active)
            return Task.CompletedTask;
        _state = active;
        var (coming, leaving) = active ? (_animationActive, _animationNormal) : (_animationNormal, _animationActive);
        return Task.WhenAll(leaving.DoHide(0), coming.DoShow(0));
    }

    public Task DoHide()
    {
        (_state, _button.Collider!.Enabled) = (null, false);
        return Task.WhenAll(_animationIndependent.DoHide(0), _animationActive.DoHide(0), _animationNormal.DoHide(0));
    }

    public void Hide()
    {
        (_state, _button.Collider!.Enabled) = (null, false);
        _animationIndependent.Hide();
        _animationActive.Hide();
        _animationNormal.Hide();
    }
}

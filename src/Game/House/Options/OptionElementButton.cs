namespace Lumora.House;

/// <summary>The button of a card, from the <see cref="UIPool"/>. A button that costs something answers only on the selected card.</summary>
public sealed class OptionElementButton : ShinyAnimatedButton, Velmoran.ObjectPool.IReleasable
{
    [Stored] private bool _isClickableIfDeselected;
    [Stored] private BaseUiAnimation? _animationSelection;
    [Stored] private BaseOptionElementPart[] _parts = [];

    private bool _isSelected;

    public void Init(BaseOptionElementData data)
    {
        _isSelected = false;
        UpdateCollider();
        if (_animationSelection != null)
            _animationSelection.Hide();
        foreach (var part in _parts)
            part.Init(data);
    }

    public async Task DoSelect()
    {
        _isSelected = true;
        StartPunch(0);
        if (_animationSelection != null)
            await _animationSelection.DoShow(0);
        UpdateCollider();
    }

    public Task DoDeselect()
    {
        _isSelected = false;
        StopPunch();
        // The button stops answering at once, because the room already shows another piece.
        UpdateCollider();
        return _animationSelection.DoHide();
    }

    public void DisableClick() => Collider!.Enabled = false;
    public void AllowClick() => UpdateCollider();
    public void OnReleased() => StopPunch();

    private void UpdateCollider() => Collider?.Enabled = _isSelected || _isClickableIfDeselected;
}

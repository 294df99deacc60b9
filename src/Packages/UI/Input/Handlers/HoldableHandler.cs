namespace Velmoran.UI;

public sealed class HoldableHandler : ITouchHandler
{
    private IHoldable? _control;

    public void OnDown(InputData data)
    {
        _control ??= data.Control as IHoldable;
        _control?.OnDown(data.Point);
    }

    public void OnPress(InputData data) => _control?.OnHold(data.Point);

    public void OnUp(InputData data)
    {
        // Cleared first: what is dropped may open a popup, which cancels the press and would drop the same thing once more.
        var released = _control;
        _control = null;
        released?.OnRelease(data.Point);
    }

    public void OnReset() => _control = null;
}

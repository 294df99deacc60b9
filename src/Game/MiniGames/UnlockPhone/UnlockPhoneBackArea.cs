namespace Lumora.MiniGames;

/// <summary>Reports where the finger touches the phone, in units of the world.</summary>
public sealed class UnlockPhoneBackArea : Element, IHoldable, ICancelable
{
    public event Action<Vector2>? Down, Hold;
    public new event Action<Vector2>? Release;
    public event Action? Cancelled;

    public void OnDown(InputPoint point) => Down?.Invoke(this.PlaceOf(point));
    public void OnHold(InputPoint point) => Hold?.Invoke(this.PlaceOf(point));
    public void OnRelease(InputPoint point) => Release?.Invoke(this.PlaceOf(point));
    public void OnCancel() => Cancelled.Raise();
}

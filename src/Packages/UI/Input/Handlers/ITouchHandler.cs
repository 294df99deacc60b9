namespace Velmoran.UI;

/// <summary>Handles one press on one control, from the touch to the release.</summary>
public interface ITouchHandler
{
    void OnDown(InputData data);
    void OnPress(InputData data);
    void OnUp(InputData data);
    /// <summary>Called when the press is over. The handler then waits for another control.</summary>
    void OnReset();
}

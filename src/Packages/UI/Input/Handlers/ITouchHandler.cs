namespace Velmoran.UI;

/// <summary>Leads one control through one press.</summary>
public interface ITouchHandler
{
    void OnDown(InputData data);
    void OnPress(InputData data);
    void OnUp(InputData data);
    /// <summary>Called when the press is over. The handler then waits for another control.</summary>
    void OnReset();
}

namespace Velmoran.UI;

/// <summary>Leads one control through one press.</summary>
public interface ITouchHandler
{
    void OnDown(InputData data);
    void OnPress(InputData data);
    void OnUp(InputData data);
    /// <summary>The press is over, and the handler waits for another control.</summary>
    void OnReset();
}

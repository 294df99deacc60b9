namespace Lumora.Meta;

/// <summary>Where energy is refilled.</summary>
public sealed class MoreEnergyPopup : Popup, IComingView
{
    /// <summary>The player has paid gems for energy.</summary>
    public static event Action? EnergyHardRefilled;

    public static void OnHardRefilled() => EnergyHardRefilled.Raise();
}

namespace Engine;

/// <summary>What the device can do beside drawing and sounding. Whoever asks gets exactly one answer, on the main thread.</summary>
public class DeviceServices
{
}

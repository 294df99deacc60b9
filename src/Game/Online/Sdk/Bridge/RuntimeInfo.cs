using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

/// <summary>The information about the game and the device that <see cref="PellkitBridge"/> gives to the SDK.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed class RuntimeInfo
{
    public string Version = "", Idfa = "", Idfv = "", DeviceOs = "", DeviceModel = "", Language = "";
}

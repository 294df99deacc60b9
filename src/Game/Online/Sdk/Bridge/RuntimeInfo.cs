using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

/// <summary>The native layer's information about the game and the device.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed class RuntimeInfo
{
    public string Version = "", Idfa = "", Idfv = "", DeviceOs = "", DeviceModel = "", Language = "";
}

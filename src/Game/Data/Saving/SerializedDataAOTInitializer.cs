using ProtoBuf;

namespace Lumora.Data;

/// <summary>The serializer makes its code at first use, which takes several frames: another thread gets that done.</summary>
public static class SerializedDataAOTInitializer
{
    /// <summary>One of the steps before the first scene.</summary>
    public static void Init()
    {
        // A second game in the same process finds it warm.
        if (!Storage.Model.GetTypes().Cast<object>().Any())
            Task.Run(WarmUp).Forget();
        Log.Info("AOT objects are registered.");
    }

    private static void WarmUp()
    {
        Storage.Model.DeepClone(new PlayerData());
        foreach (var type in typeof(Storage).Assembly.GetTypes())
            if (type is { IsClass: true, ContainsGenericParameters: false } && type.IsDefined(typeof(ProtoContractAttribute), inherit: false))
                Storage.Model[type].CompileInPlace();
    }
}

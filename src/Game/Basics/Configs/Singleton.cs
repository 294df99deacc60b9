using System.Reflection;

namespace Lumora;

/// <summary>A plain object that exists once, made by its own hidden constructor when first asked for.</summary>
public abstract class Singleton<T> where T : class
{
    private static T? _instance;

    public static T? Instance => _instance ??= (T?)typeof(T)
        .GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)?.Invoke(null);
}

using System.Reflection;

namespace Lumora;

/// <summary>The base of plain objects that exist once. The instance is created at first use by the class's hidden constructor.</summary>
public abstract class Singleton<T> where T : class
{
    private static T? _instance;

    public static T? Instance => _instance ??= (T?)typeof(T)
        .GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)?.Invoke(null);
}

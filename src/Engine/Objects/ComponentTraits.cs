/*
 * Reflects over a component class on first request and caches the result by type, so that
 * SceneObject.Attach can add needed components and create instances without repeating the lookup.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>The facts about a component class that the engine needs, looked up once for each class.</summary>
internal sealed class ComponentTraits
{
    private static readonly ConcurrentDictionary<Type, ComponentTraits> All = new();

    public readonly bool Starts, Updates, UpdatesLate;
    public readonly Type[] Needs;
    public readonly Func<Component> Create;

    private ComponentTraits(Type type)
    {
        Starts = Overrides(type, "OnStart");
        Updates = Overrides(type, "OnUpdate");
        UpdatesLate = Overrides(type, "OnLateUpdate");
        Needs = [.. type.GetCustomAttributes<NeedsAttribute>(true).SelectMany(a => a.Components)];
        Create = () => (Component)Activator.CreateInstance(type, nonPublic: true)!;
    }

    public static ComponentTraits Of(Type type) => All.GetOrAdd(type, static t => new(t));

    /// <summary>
    /// GetMethod finds the most derived version, so a hook overridden anywhere between Component
    /// and the class has another declaring type, while an inherited one gives false.
    /// </summary>
    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)!.DeclaringType != typeof(Component);
}

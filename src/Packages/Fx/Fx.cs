using Engine;

namespace Velmoran;

/// <summary>A particle effect in the registry of the <see cref="FxManager"/>, which finds it by the name of its template.</summary>
public sealed class Fx
{
    public SceneObject? SceneObject;
    public EffectGroup Group = new();
    /// <summary>How many copies are made in advance.</summary>
    public int InstancesCount = 1;

    public string Name => SceneObject == null ? "" : SceneObject.Name;
}

/// <summary>A group of effects that can be given back together.</summary>
public sealed class EffectGroup
{
    public string Name = "";
}

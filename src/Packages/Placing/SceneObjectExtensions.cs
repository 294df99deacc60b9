using System.Numerics;
using Engine;

namespace Velmoran;

/// <summary>Methods that place a scene object, or change its scale or layer, and return the object itself.</summary>
public static class SceneObjectExtensions
{
    /// <summary>Sets the parent. The object keeps its place in the world.</summary>
    public static SceneObject SetParent(this SceneObject target, Transform? parent)
    {
        target.Transform.Parent = parent;
        return target;
    }

    public static SceneObject SetLocalPositionX(this SceneObject target, float x) => target.Transform.SetLocalPositionX(x).Object;
    public static SceneObject SetLocalPositionY(this SceneObject target, float y) => target.Transform.SetLocalPositionY(y).Object;
    public static SceneObject SetLocalPositionZ(this SceneObject target, float z) => target.Transform.SetLocalPositionZ(z).Object;
    public static SceneObject SetLocalScale(this SceneObject target, Vector3 scale) => target.Transform.SetLocalScale(scale).Object;

    /// <summary>Sets the layer of the object and of everything below it.</summary>
    public static SceneObject SetLayer(this SceneObject target, int value) => target.Transform.SetLayer(value).Object;

    /// <summary>Puts the object into the middle of the parent, unscaled and unturned, and on the parent's layer with all that lies below.</summary>
    public static void SetupToParent(this SceneObject go, SceneObject parentGo)
    {
        go.SetParent(parentGo);
        go.Transform.LocalPosition = Vector3.Zero;
        go.Transform.LocalScale = Vector3.One;
        go.Transform.LocalRotation = Quaternion.Identity;
        go.SetLayer(parentGo.Layer, true);
    }

    public static void SetupToParent(this Component component, Component parentComponent) =>
        component.Object.SetupToParent(parentComponent.Object);
}

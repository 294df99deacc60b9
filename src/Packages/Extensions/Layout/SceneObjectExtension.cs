using System.Numerics;
using Engine;

public static class SceneObjectExtension
{
    /// <summary>Hangs it under the parent at rest, on the parent's layer with all that lies below.</summary>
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

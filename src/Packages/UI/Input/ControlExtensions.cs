/*
 * Leads from a control to its component, object, transform and position by casting the interface
 * to Component, so a control of a class that is no component makes these calls throw
 * InvalidCastException.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

public static class ControlExtensions
{
    public static Component GetComponent(this IControl control) => (Component)control;
    public static T? GetComponent<T>(this IControl control) where T : class => control.GetComponent().Get<T>();
    /// <summary>Whether the control itself is switched on, whatever the state of its object.</summary>
    public static bool IsEnabled(this IControl control) => control.GetComponent().Enabled;
    public static Transform GetTransform(this IControl control) => control.GetComponent().Transform;
    public static SceneObject GetGameObject(this IControl control) => control.GetComponent().Object;
    public static Vector3 GetPosition(this IControl control) => control.GetTransform().Position;
}

/*
 * Lets placement steps be chained in one expression, since each method hands back its target under
 * its own static type. Methods that take single axes read the current vector, swap the given parts
 * and pass the whole to the matching full setter, so the other axes keep their values. World and
 * local setters write different Transform properties, so call SetParent before a local setter when
 * the numbers are meant for the new parent.
 */
using System.Numerics;
using Engine;

namespace Velmoran;

/// <summary>Methods that place a component, or change its scale or layer, and return the component itself.</summary>
public static class ComponentPlacementExtensions
{
    /// <summary>Sets the parent. The component keeps its place in the world.</summary>
    public static T SetParent<T>(this T target, Transform? parent) where T : Component
    {
        target.Transform.Parent = parent;
        return target;
    }

    public static T SetPosition<T>(this T target, Vector3 position) where T : Component
    {
        target.Transform.Position = position;
        return target;
    }

    /// <summary>
    /// Vector3 is a struct, so the with expression changes a copy, and only the write through
    /// SetPosition reaches the Transform. From (1, 2, 3), x = 5 gives (5, 2, 3).
    /// </summary>
    public static T SetPositionX<T>(this T target, float x) where T : Component => target.SetPosition(target.Transform.Position with { X = x });
    public static T SetPositionZ<T>(this T target, float z) where T : Component => target.SetPosition(target.Transform.Position with { Z = z });
    public static T SetPositionXY<T>(this T target, float x, float y) where T : Component => target.SetPosition(new(x, y, target.Transform.Position.Z));

    public static T SetLocalPosition<T>(this T target, Vector3 position) where T : Component
    {
        target.Transform.LocalPosition = position;
        return target;
    }

    public static T SetLocalPosition<T>(this T target, float x, float y, float z) where T : Component => target.SetLocalPosition(new(x, y, z));
    public static T SetLocalPositionX<T>(this T target, float x) where T : Component => target.SetLocalPosition(target.Transform.LocalPosition with { X = x });
    public static T SetLocalPositionY<T>(this T target, float y) where T : Component => target.SetLocalPosition(target.Transform.LocalPosition with { Y = y });
    public static T SetLocalPositionZ<T>(this T target, float z) where T : Component => target.SetLocalPosition(target.Transform.LocalPosition with { Z = z });
    public static T SetLocalPositionXY<T>(this T target, float x, float y) where T : Component => target.SetLocalPosition(new(x, y, target.Transform.LocalPosition.Z));
    /// <summary>
    /// Height is carried over: from local (1, 2, 3), x = 7 and z = 9 give (7, 2, 9).
    /// </summary>
    public static T SetLocalPositionXZ<T>(this T target, float x, float z) where T : Component => target.SetLocalPosition(new(x, target.Transform.LocalPosition.Y, z));

    public static T SetLocalScale<T>(this T target, Vector3 scale) where T : Component
    {
        target.Transform.LocalScale = scale;
        return target;
    }

    public static T SetLocalScaleXY<T>(this T target, float x, float y) where T : Component => target.SetLocalScale(new(x, y, target.Transform.LocalScale.Z));

    /// <param name="recursive">Whether everything below the object changes its layer too.</param>
    public static T SetLayer<T>(this T target, int layer, bool recursive) where T : Component
    {
        // The layer is set on the scene object, so it is shared by the other components there.
        target.Object.SetLayer(layer, recursive);
        return target;
    }
}

namespace Velmoran.UI;

/// <summary>For setters that do something only when the value is another one.</summary>
public static class Property
{
    public delegate void PropertyChanged<T>(in T current, in T newValue);

    public static bool Set<T>(ref T current, T newValue)
    {
        if (EqualityComparer<T>.Default.Equals(current, newValue))
            return false;
        current = newValue;
        return true;
    }

    /// <summary>The callback still sees the old object as the current one, but the new value of a plain type.</summary>
    public static bool Set<T>(ref T current, T newValue, PropertyChanged<T> changed)
    {
        if (EqualityComparer<T>.Default.Equals(current, newValue))
            return false;
        if (typeof(T).IsValueType)
            current = newValue;
        changed(current, newValue);
        current = newValue;
        return true;
    }

    public static bool Set<T>(ref T current, T newValue, Action changed) => Set(ref current, newValue, (in _, in _) => changed());
}

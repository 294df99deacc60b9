namespace Velmoran.UI;

/// <summary>Helps setters that do something only when the value changes.</summary>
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

    /// <summary>Sets a value and calls back if it has changed. An object is replaced after the call, a value type before it.</summary>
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

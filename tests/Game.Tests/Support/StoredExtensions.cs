namespace Lumora.Tests;

public static class StoredExtensions
{
    /// <summary>Fills a stored field as a template would.</summary>
    public static T With<T>(this T target, string field, object value) where T : class
    {
        StoredFields.Of(target.GetType()).All.First(f => f.Name == field).Info.SetValue(target, value);
        return target;
    }
}

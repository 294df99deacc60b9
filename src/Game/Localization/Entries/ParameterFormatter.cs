namespace Lumora.Localization;

/// <summary>Formats texts whose placeholders have a description behind the colon instead of a format.</summary>
public class ParameterFormatter : IFormatProvider, ICustomFormatter
{
    private const int MostParameters = 256;

    /// <summary>Returns the placeholders of a text by their numbers. It returns null if the text cannot be formatted or skips a number.</summary>
    public static TextEntry.Parameter[]? GetParameters(string? format) => ParameterFormatterInternal.GetParams(format);

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : null;

    public virtual string Format(string? format, object? arg, IFormatProvider? formatProvider) =>
        formatProvider == this ? arg?.ToString() ?? "" : null!;

    /// <summary>Finds placeholders by formatting the text, with each parameter's number as its value.</summary>
    private sealed class ParameterFormatterInternal : ParameterFormatter
    {
        private readonly SortedDictionary<uint, TextEntry.Parameter> _params = [];

        public static TextEntry.Parameter[]? GetParams(string? format)
        {
            if (format is null)
                return null;
            var finder = new ParameterFormatterInternal();
            try
            {
                _ = string.Format(finder, format, [.. Enumerable.Range(0, MostParameters).Select(i => (object)(uint)i)]);
            }
            catch (FormatException)
            {
                return null;
            }
            TextEntry.Parameter[] found = [.. finder._params.Values];
            return found is [] || found[^1].Number == found.Length - 1 ? found : null;
        }

        public override string Format(string? format, object? arg, IFormatProvider? formatProvider)
        {
            var number = (uint)arg!;
            if (string.IsNullOrEmpty(format))
                _params.TryAdd(number, new(null, null, number));
            else
                _params[number] = TextEntry.Parameter.Parse($"{number}:{format}");
            return "";
        }
    }
}

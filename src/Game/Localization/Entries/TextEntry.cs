using System.Globalization;

namespace Lumora.Localization;

/// <summary>The text of an <see cref="Entry"/> in one language.</summary>
public sealed class TextEntry
{
    public SystemLanguage Language;
    [Stored] private string? _value;

    private string? _originValue;
    private bool _isChanged;

    public TextEntry(SystemLanguage language, string? value)
    {
        Language = language;
        Value = value;
        _originValue = value;
    }

    private TextEntry() { }

    public string? Value
    {
        get => _value;
        set => (_value, _isChanged) = (value, value != _originValue);
    }

    /// <summary>Whether the text differs from the original one. Setting it to false makes the present text the original.</summary>
    public bool IsChanged
    {
        get => _isChanged;
        set
        {
            if (!value)
                _originValue = _value;
            _isChanged = value;
        }
    }

    /// <summary>The placeholders of the text, or null if they are invalid or skip a number. They are searched for at each call, which is
    /// slow.</summary>
    public Parameter[]? Parameters => ParameterFormatter.GetParameters(_value);

    /// <summary>Describes the value of a placeholder, such as {0:count:int}.</summary>
    public sealed class Parameter(string? type, string? name, uint number)
    {
        public const string DefaultType = "object", DefaultName = "param";

        public string Type { get; } = string.IsNullOrEmpty(type) ? DefaultType : type;
        public string Name { get; } = string.IsNullOrEmpty(name) ? $"{DefaultName}_{number}" : name;
        public uint Number => number;

        /// <param name="format">The description of the placeholder, as "number", "number:name" or "number:name:type".</param>
        public static Parameter Parse(string format)
        {
            ArgumentException.ThrowIfNullOrEmpty(format);
            var pieces = format.Split(':');
            return new(pieces.ElementAtOrDefault(2), pieces.ElementAtOrDefault(1), uint.Parse(pieces[0], CultureInfo.InvariantCulture));
        }

        public override string ToString() => $"[{Number}] {Type} {Name}";
    }
}

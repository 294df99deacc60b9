using System.Globalization;

namespace Lumora.Localization;

/// <summary>One language's text of an <see cref="Entry"/>.</summary>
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

    /// <summary>Setting it to false accepts the present text as the one to compare with.</summary>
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

    /// <summary>Found anew with each read, which is slow. Null when the placeholders are broken or skip a number.</summary>
    public Parameter[]? Parameters => ParameterFormatter.GetParameters(_value);

    /// <summary>What a placeholder such as {0:count:int} says of its value.</summary>
    public sealed class Parameter(string? type, string? name, uint number)
    {
        public const string DefaultType = "object", DefaultName = "param";

        public string Type { get; } = string.IsNullOrEmpty(type) ? DefaultType : type;
        public string Name { get; } = string.IsNullOrEmpty(name) ? $"{DefaultName}_{number}" : name;
        public uint Number => number;

        /// <param name="format">"number", "number:name" or "number:name:type".</param>
        public static Parameter Parse(string format)
        {
            ArgumentException.ThrowIfNullOrEmpty(format);
            var pieces = format.Split(':');
            return new(pieces.ElementAtOrDefault(2), pieces.ElementAtOrDefault(1), uint.Parse(pieces[0], CultureInfo.InvariantCulture));
        }

        public override string ToString() => $"[{Number}] {Type} {Name}";
    }
}

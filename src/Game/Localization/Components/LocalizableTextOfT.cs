using System.Globalization;

namespace Lumora.Localization;

/// <summary>Keeps the text component beside it in the current language.</summary>
public abstract class LocalizableText<T> : BaseLocalizableText where T : Component, new()
{
    [Stored] private Entry? _entry;
    [Stored] private bool _addPrefix;
    [Stored] private bool _addPostfix;
    [Stored] private string? _prefix;
    [Stored] private string? _postfix;

    private T? _textMesh;
    private object?[] _params = [];
    private bool _hasReportedFormat;

    /// <summary>The number of placeholders in the entry's first text. It is searched for at each call, which is slow.</summary>
    public int ParametersCount => _entry != null && _entry.Texts is [var first, ..] ? first.Parameters?.Length ?? 0 : 0;

    /// <summary>The entry whose text is shown. A new one shows at the next change of language or parameters.</summary>
    public override Entry? Entry
    {
        get => _entry;
        set
        {
            _entry = value;
            ResetParams();
        }
    }

    /// <summary>The text on screen. When it is set, prefix and postfix are added.</summary>
    public override string? TextValue
    {
        get => Text;
        set => Text = (_addPrefix ? _prefix : null) + value + (_addPostfix ? _postfix : null);
    }

    public T TextMesh
    {
        get
        {
            if (_textMesh == null && (_textMesh = Get<T>()) == null)
                _textMesh = Object.Add<T>();
            return _textMesh;
        }
    }

    protected abstract string Text { get; set; }

    /// <summary>Sets the values of placeholders. This looks the text up by the entry's id, which needs a registered <see cref="Asset"/>. The game has
    /// none, and writes texts with values through <see cref="Texts"/> instead.</summary>
    public void SetParams(params IndexedParameter[] parameters)
    {
        if (_params is [])
            return;
        foreach (var (index, parameter) in parameters)
            if (index >= 0 && index < _params.Length)
                _params[index] = parameter;

        var language = TextLocalization.Language;
        try
        {
            TextValue = _entry!.GetValue(language, _params);
        }
        catch (FormatException)
        {
            ShowUnformatted(_entry!.GetValue(language));
        }
    }

    public void ResetParams() => _params = [.. Enumerable.Repeat("", ParametersCount)];

    protected override void OnWake()
    {
        ResetParams();
        TextLocalization.LanguageChanged += OnLanguageChanged;
        OnLanguageChanged(TextLocalization.Language);
    }

    protected override void OnDestroy() => TextLocalization.LanguageChanged -= OnLanguageChanged;

    private void OnLanguageChanged(SystemLanguage language)
    {
        if (_entry == null)
            return;
        try
        {
            // The label shapes Arabic text itself, together with prefix and postfix.
            TextValue = string.Format(CultureInfo.CurrentCulture, TextLocalization.GetTranslations(_entry.Key), _params);
        }
        catch (FormatException)
        {
            ShowUnformatted(TextLocalization.GetTranslations(_entry.Key));
        }
    }

    // Downloaded texts have not been checked by the build, so their placeholders may be wrong.
    private void ShowUnformatted(string? text)
    {
        TextValue = text;
        if (!_hasReportedFormat)
            Log.Error($"[Localization] {_entry!.Key} does not format with {_params.Length} parameters", this);
        _hasReportedFormat = true;
    }
}

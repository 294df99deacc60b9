namespace Lumora.Localization;

/// <summary>A group of entries from which texts are drawn at random. Each is drawn once before any is repeated.</summary>
public abstract class TextArray
{
    /// <summary>The ids of the entries from which texts are drawn.</summary>
    public int[] Array = [];

    private readonly Dictionary<SystemLanguage, List<string?>> _groupsValue = [];
    private int _cursorRandom = -1;
    private int[] _indexes = [];

    public int Count => Array.Length;

    /// <summary>All texts of the group in the current language.</summary>
    public List<string?> GetGroupValue => _groupsValue[TextLocalization.Language];

    public int RandomNextKey
    {
        get
        {
            if (++_cursorRandom >= _indexes.Length)
                _cursorRandom = 0;
            if (_cursorRandom == 0)
                _indexes = Shuffle();
            return Array[_indexes[_cursorRandom]];
        }
    }

    /// <summary>The id that was drawn last, or a random one if none was drawn yet.</summary>
    public int RandomCurrentKey
    {
        get
        {
            if (_cursorRandom < 0)
                _indexes = Shuffle();
            return Array[_indexes[Math.Max(_cursorRandom, 0)]];
        }
    }

    /// <summary>Prepares the texts. It must be called once, before anything else.</summary>
    public void CashIndexes()
    {
        _indexes = [.. Enumerable.Range(0, Count)];
        foreach (var language in TextLocalization.SupportedLanguage)
            _groupsValue.Add(language, [.. Array.Select(id => TextLocalization.GetTranslations(id, language))]);
    }

    public int[] Shuffle()
    {
        int[] order = [.. _indexes];
        Chance.Source.Shuffle(order);
        return order;
    }
}

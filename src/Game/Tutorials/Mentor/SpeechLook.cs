using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>Gives a speech the colours of the person who speaks.</summary>
public sealed class SpeechLook : Component
{
    private sealed class Look
    {
        public Person Person;
        public Sprite Box = null!, Tail = null!, Plate = null!, GoOn = null!;
        public Color Ink;
    }

    [Stored] private Image _box = null!, _tail = null!;
    /// <summary>The plate behind the person's name, if the name is shown beside the text.</summary>
    [Stored] private Image? _plate;
    [Stored] private Text[] _words = [];
    /// <summary>The sign that a tap leads on.</summary>
    [Stored] private Image _goOn = null!;
    /// <summary>The looks of speeches by person. Everybody who is not listed has the first one.</summary>
    [Stored] private Look[] _looks = [];

    public void SetPerson(Person person)
    {
        var look = Array.Find(_looks, look => look.Person == person) ?? _looks[0];
        (_box.Sprite, _tail.Sprite, _goOn.Sprite) = (look.Box, look.Tail, look.GoOn);
        if (_plate != null)
            _plate.Sprite = look.Plate;
        foreach (var words in _words)
            words.Color = look.Ink;
        _tail.SetNativeSize();
        _goOn.SetNativeSize();
    }

    public void ShowGoOn(bool isShown) => _goOn.Object.SetActive(isShown);
}

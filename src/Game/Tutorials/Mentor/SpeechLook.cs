using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>Gives a speech the colours of whoever speaks.</summary>
public sealed class SpeechLook : Component
{
    private sealed class Look
    {
        public Person Person;
        public Sprite Box = null!, Tail = null!, Plate = null!, GoOn = null!;
        public Color Ink;
    }

    [Stored] private Image _box = null!, _tail = null!, _plate = null!;
    [Stored] private Text[] _words = [];
    /// <summary>Says that a tap leads on.</summary>
    [Stored] private Image _goOn = null!;
    /// <summary>Everybody else has the first one.</summary>
    [Stored] private Look[] _looks = [];

    public void SetPerson(Person person)
    {
        var look = Array.Find(_looks, look => look.Person == person) ?? _looks[0];
        (_box.Sprite, _tail.Sprite, _plate.Sprite, _goOn.Sprite) = (look.Box, look.Tail, look.Plate, look.GoOn);
        foreach (var words in _words)
            words.Color = look.Ink;
        _tail.SetNativeSize();
        _goOn.SetNativeSize();
    }

    public void ShowGoOn(bool isShown) => _goOn.Object.SetActive(isShown);
}

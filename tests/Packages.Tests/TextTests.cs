using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

public class TextTests
{
    private TestGame _game = null!;

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End()
    {
        Assert.That(_game.Errors, Is.Empty);
        _game.Dispose();
    }

    [Test]
    public void Hello()
    {
        var text = Write("25<s=1.15><q=Gems></s>");
        Assert.That(text.TextSize, Is.EqualTo(default(Vector2)));
    }

    private static Text Write(string value, float width = 100, float height = 100)
    {
        var text = new SceneObject("Text").Add<Text>();
        text.Boundary = new(width, height);
        text.RichText = true;
        text.Value = value;
        return text;
    }
}

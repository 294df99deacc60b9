/*
 * Starts the game with content that puts settings of another type in the catalogue's place, and
 * expects one reported error and an unchanged body instead of a failed start.
 */
using Lumora.Heroine;

namespace Lumora.Tests;

public class MissingCatalogueTests : GameTest
{
    private readonly ContentFolder _content = new(("Settings/SkinStorage.json", """{ "$type": "WardrobeConfig" }"""));

    protected override GameOptions Options => _content.Options;

    [OneTimeTearDown]
    public void RemoveContent() => _content.Dispose();

    [Test]
    public void TheGameStartsWithoutACatalogueOfLooks()
    {
        StartupManager.InitOnLoad();
        Assert.That(Run.Errors, Is.EqualTo(["Created new SkinStorage"]));
        Assert.That(SkinModificationBuilder.Current.IsBodyChanged(), Is.False);
    }
}

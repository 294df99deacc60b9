/*
 * Checks that flat sprites take their picture from a named collection and that their sliced and
 * clipped kinds size and cut it. The test writes a small content folder, starts a game on it and
 * loads a template with one sprite of each kind. Sizes in the files are pixels and are divided by
 * 40 to give units.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class FlatSpriteTests
{
    /// <summary>
    /// "On" is 80 by 40 pixels, so 2 by 1 units, with a border of 10 pixels. "Off" is 1 by 1, so a
    /// change of sprite shows in the size.
    /// </summary>
    private static readonly (string, string)[] Toggle =
    [
        ("On.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="80" height="40" data-pixels-per-unit="40" data-border="10 10 10 10"><rect width="80" height="40"/></svg>"""),
        ("Off.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40" data-pixels-per-unit="40"><rect width="40" height="40"/></svg>"""),
        ("FlatSpriteCollectionData.json", """{ "_sprites": [{ "_name": "on", "_sprite": "On" }, { "_name": "off", "_sprite": "Off" }] }"""),
        ("Knob.template.json", """
            {
              "children": [
                { "name": "Plain", "components": [{ "type": "FlatSprite", "_collection": "FlatSpriteCollectionData", "_spriteName": "on" }] },
                { "name": "Sliced", "components": [{ "type": "FlatSlicedSprite", "_collection": "FlatSpriteCollectionData", "_spriteName": "on" }] },
                { "name": "Clipped", "components": [{ "type": "FlatClippedSprite", "_collection": "FlatSpriteCollectionData", "_spriteName": "on" }] }
              ]
            }
            """),
    ];

    [Test]
    public void SpritesShowWhatTheirCollectionNames()
    {
        using var content = new ContentFolder(Toggle);
        // Declared after the content, so it is disposed first and the folder outlives the game
        // that reads it.
        using var game = new TestGame(content.Options);
        var knob = Resources.Load<SceneObject>("Knob")!.Copy();
        var (plain, sliced, clipped) = (knob.GetBelow<FlatSprite>()!, knob.GetBelow<FlatSlicedSprite>()!, knob.GetBelow<FlatClippedSprite>()!);

        Assert.That(Size(plain), Is.EqualTo(new Vector2(2, 1)));
        Assert.That(plain.SetSprite("off"));
        Assert.That(Size(plain), Is.EqualTo(new Vector2(1, 1)));
        // An unknown name returns false, logs one error and leaves the sprite that was shown.
        Assert.That(plain.SetSprite("broken"), Is.False);
        Assert.That((plain.CurrentSprite!.Name, game.Errors.Single()), Is.EqualTo(("off", "There is no sprite broken in the collection of Plain")));

        Assert.That(sliced.dimensions, Is.EqualTo(new Vector2(80, 40)));
        // Dimensions are in pixels: 200 / 40 and 120 / 40 give 5 by 3 units.
        sliced.dimensions = new(200, 120);
        Assert.That(Size(sliced), Is.EqualTo(new Vector2(5, 3)));
        Assert.That(sliced.Shape!.Bounds.Size, Is.EqualTo(new Vector3(5, 3, 0)));

        // A quarter of the width of 2 is 0.5, so the shape runs from -1 to -0.5 and its middle is
        // at -0.75.
        clipped.ClipRect = new(0, 0, 0.25f, 1);
        Assert.That(clipped.Shape!.Bounds, Is.EqualTo(new Bounds(new(-0.75f, 0, 0), new(0.5f, 1, 0))));
        var (left, right) = (clipped.Shape.Uvs()[0].X, clipped.Shape.Uvs()[2].X);
        clipped.ClipRect = new(0, 0, 1, 1);
        // The clipped shape spans a quarter of the full texture range as well, so the picture is
        // cut and not squeezed.
        Assert.That((right - left) / (clipped.Shape.Uvs()[2].X - left), Is.EqualTo(0.25f).Within(1e-4));

        plain.DOColor(Color.Black, 0.5f);
        // The change takes 30 steps, and the 10 more show that the colour stays at its end.
        game.Step(40);
        Assert.That(plain.color, Is.EqualTo(Color.Black));

        static Vector2 Size(Renderer sprite) => new(sprite.Bounds.Size.X, sprite.Bounds.Size.Y);
    }
}

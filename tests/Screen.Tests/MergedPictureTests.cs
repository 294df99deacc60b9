/*
 * Merges a red stamp and a gem into a canvas of 64 by 64 and checks chosen pixels, then merges
 * nothing and checks that the new canvas is empty and the old one freed.
 */
namespace Lumora.Tests;

public class MergedPictureTests
{
    [Test]
    public void StampsLieOverEachOtherAndANewPictureFreesTheLast()
    {
        using var content = new ContentFolder(("Merged.template.json", """
            { "components": [{ "type": "Image", "_material": "Materials/MergedPicture" }, { "type": "TexturesMerger", "_textureWidth": 64, "_textureHeight": 64, "_targetImage": "#Merged" }] }
            """));
        using var game = new WindowGame(content.Options);
        var merger = Resources.Load<SceneObject>("Merged")!.Copy().Get<TexturesMerger>()!;

        var red = new Texture(1, 1);
        red.SetPixels([new(255, 0, 0)]);
        // The gem shares its texture with other icons, none of which may show.
        merger.Merge([new(new(0.5f), 0.5f, new(red)), new(new(0.25f, 0.75f), 0.5f, Resources.Load<Sprite>("Icons/gem")!)]);
        var first = Canvas();
        // Places and sizes are fractions of the canvas. Red covers 16 to 48 both ways, so it holds
        // (40, 24) but neither corner.
        Assert.That((At(first, 2, 2), At(first, 62, 62), At(first, 40, 24)), Is.EqualTo((default(Color32), default(Color32), new Color32(255, 0, 0))));
        // The gem's centre, 0.25 and 0.75 of 64. It was stamped later, so it lies over the red's
        // corner.
        Assert.That(At(first, 16, 48), Has.Property("A").EqualTo(255).And.Property("B").GreaterThan(150));

        merger.Merge([]);
        // The variable still holds the object, so this comparison tells whether the texture behind
        // it was freed.
        Assert.That(first == null);
        Assert.That(Canvas().GetPixels(), Is.All.EqualTo(default(Color32)));

        RenderTexture Canvas() => (RenderTexture)merger.Get<Image>()!.Material!.Properties.GetTexture(Shader.PropertyId("_Texture"))!;
        // Pixels come row by row: (40, 24) is at 24 * 64 + 40 = 1576.
        static Color32 At(RenderTexture canvas, int x, int y) => canvas.GetPixels()[y * canvas.Width + x];
    }
}

using Engine;
using Trying;
using Velmoran.AssetManagement;

public class SplashPictureTests
{
    [Test]
    public void OnlyAPictureThatIsOnTheDeviceIsShown()
    {
        using var content = new TrialContent();
        content.Write("Remote/SplashSprites/dawn.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 40"><rect width="30" height="40" fill="#F80"/></svg>""");
        content.Pack();
        using var run = GameTest.Start(content.Options() with { AfterFirstScene = Startup.AfterFirstScene });
        run.Game.Start();
        run.Play(async () =>
        {
            await Assets.InitializeAsync();
            Json.Overwrite(SplashSpritesStorage.Instance, """{ "_splashSprites": { "_dictionary": [{ "Key": "dawn", "Value": "SplashSprites/dawn" }] } }""");
            var usual = SplashSpritesStorage.DefaultSprite;
            foreach (var id in new[] { null, "", "dusk", "dawn" })
                Assert.That(await SplashSpritesStorage.GetSplashSprite(id), Is.SameAs(usual), $"\"{id}\"");

            await Assets.DownloadManager.DownloadDependenciesAsync(SplashSpritesStorage.GetSplashAddress("dawn"), Game.Running);
            Assert.That((await SplashSpritesStorage.GetSplashSprite("dawn")).Size, Is.EqualTo(new System.Numerics.Vector2(30, 40)));
        });
        Assert.That(run.Errors, Is.Empty);
    }
}

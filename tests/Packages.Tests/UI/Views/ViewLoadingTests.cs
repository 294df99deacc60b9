/*
 * Loads PopupA through BasePopup.LoadAsync while the tests vary the state of the content source
 * and the free space of the device. The set-up packs a template for the popup and points its
 * ViewConfig at that address. Each test then changes a condition, installs a Player as resolver
 * where a question may come up, and checks the result of the load.
 */
using Engine;
using Velmoran.AssetManagement;
using Velmoran.UI;

namespace Velmoran.Tests;

/// <summary>Tests popups that are loaded from the content source.</summary>
public class ViewLoadingTests : ContentTests
{
    [SetUp]
    public void ListThePopup()
    {
        Content.Write("Remote/Trials/Far/PopupA.template.json", """{ "components": [{ "type": "PopupA" }] }""");
        Content.Pack();
        Restart();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        Recycler.AfterSceneLoad();
        Stage.IsQuick = true;
        // This path differs on purpose from the address set below: the set-up writes a template
        // only under Trials/Far, so a load that succeeds has used the address from ViewConfig.
        BasePopup.TypePath = new() { [typeof(PopupA)] = "Trials/PopupA" };
        SetAddress("Trials/Far/PopupA");
    }

    [Test]
    public void APopupIsLoadedByItsAddress()
    {
        Assert.That(Load(), Is.True);
        Assert.That(BasePopup.GetPopup(typeof(PopupA)), Is.Not.Null);
    }

    [TestCase(LoadingErrorResolve.Retry, ExpectedResult = true)]
    [TestCase(LoadingErrorResolve.Cancel, ExpectedResult = false)]
    public bool AfterAFailureThePlayerDecides(LoadingErrorResolve answer)
    {
        Source.Trouble = SourceTrouble.Failing;
        // The trouble ends whichever answer is given, so with Cancel the false result comes from
        // the answer and not from a source that still fails.
        View.ProvideLoadErrorResolver(new Player(answer, () => Source.Trouble = SourceTrouble.None));
        return Load();
    }

    [TestCase(LoadingErrorResolve.Retry, ExpectedResult = true)]
    [TestCase(LoadingErrorResolve.Cancel, ExpectedResult = false)]
    public bool WithAFullDiskThePlayerDecidesBeforeAnythingIsLoaded(LoadingErrorResolve answer)
    {
        Device.Free = 10;
        View.ProvideLowStorageErrorResolved(new Player(answer, () =>
        {
            // Runs at the moment of the question, which proves that the source has not been tried
            // before the player answers.
            Assert.That(Source.Attempts, Is.Empty);
            Device.Free = 1000;
        }));
        return Load();
    }

    [Test]
    public void WhatIsOnTheDeviceNeedsNoRoom()
    {
        // The download happens while there is still room. Only then does the space drop to 10, the
        // amount that raises the question in the test above.
        Game.Play(() => Manager.DownloadDependenciesAsync("Trials/Far/PopupA"));
        Device.Free = 10;
        View.ProvideLowStorageErrorResolved(new Player(LoadingErrorResolve.Cancel, static () => Assert.Fail("There is nothing to ask")));
        Assert.That(Load(), Is.True);
    }

    [Test]
    public void WhatIsNowhereIsNotAskedAbout()
    {
        SetAddress("Trials/Far/Nobody");
        View.ProvideLoadErrorResolver(new Player(LoadingErrorResolve.Retry, () => Assert.Fail("Trying again is no use")));
        Assert.That(Failure(BasePopup.LoadAsync(typeof(PopupA))), Is.InstanceOf<KeyNotFoundException>().Or.InstanceOf<InvalidKeyException>());
        // Single also fails when there is more than one error, so the failure must be logged
        // exactly once.
        Assert.That(Game.Errors.Single(), Does.StartWith("[View] Load Addressable Error (PopupA) : "));
    }

    private static void SetAddress(string address)
    {
        var config = new ViewConfig();
        // With two dollar signs only the doubled braces insert a value, and the single ones are
        // part of the JSON.
        Json.Overwrite(config, $$"""{ "_view": "PopupA", "_assetReference": "{{address}}" }""");
        ViewConfig.ConfigsMap[typeof(PopupA)] = config;
    }

    private bool Load()
    {
        var loaded = false;
        Game.Play(async () => loaded = await BasePopup.LoadAsync(typeof(PopupA)));
        return loaded;
    }

    private sealed class Player(LoadingErrorResolve answer, Action mends) : ILoadingErrorResolver, ILowStorageSpaceResolver
    {
        public Task<LoadingErrorResolve> GetResolve()
        {
            // The cause is removed before the answer is returned, so a retry already finds it
            // gone.
            mends();
            return Task.FromResult(answer);
        }
    }
}

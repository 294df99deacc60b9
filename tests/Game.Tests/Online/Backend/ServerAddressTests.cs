/*
 * Starts the game with a server named in its options, then again without one, and checks that the
 * second start still uses that address and key beside a value from the local configuration file.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Tests;

public class ServerAddressTests : PlayedGameTest
{
    private DirectoryInfo? _folder;
    private (string, string)? _server;

    protected override GameOptions Options => base.Options with { DataFolder = (_folder ??= Directory.CreateTempSubdirectory("address")).FullName, Server = _server };

    [OneTimeTearDown]
    public void RemoveFolder() => _folder?.Delete(recursive: true);

    [Test]
    public void AServerNamedOnceJoinsTheLocalRemoteValues()
    {
        DataFolder.Write(RemoteConfigFile.Name, """{ "game_settings": { "ConstantsConfig": "{ \"_savePeriod\": 7 }" } }"""u8);
        ExpectedErrors.Add("The login failed");
        _server = ("http://127.0.0.1:9", "a \"key\"");
        Restart();
        // Options passes _server on, so the second restart names no server at all.
        _server = null;
        Restart();
        Run.Play(Reach<MainPage>);

        Assert.That((ConstantsConfig.ServerUri, ConstantsConfig.ServerKey, ConstantsConfig.SavePeriod), Is.EqualTo(("http://127.0.0.1:9", "a \"key\"", 7)));
    }
}

/*
 * Checks how version texts are read and compared, and how the stored version of the configuration
 * moves from one run to the next.
 */
using Lumora.Online;

namespace Lumora.Tests;

public class VersionTests : GameTest
{
    [TestCase("1.2.3-rc", "1.2.3")]
    [TestCase("2", "2.0.0")]
    [TestCase("abc", "0.0.0")]
    [TestCase("99999999999.1", "0.0.0")]
    public void ReadsLeniently(string text, string version) =>
        Assert.That(new Velmoran.Version(text).ToString(), Is.EqualTo(version));

    [Test]
    public void ComparesAsNumbersAndNeverWithNonsense()
    {
        Assert.That(Velmoran.Version.Greater("1.10.0", "1.9.9"));
        // Read alone, "abc" gives 0.0.0, which would be less, so a comparison has to refuse
        // unreadable text itself.
        Assert.That(Velmoran.Version.Less("abc", "1.0.0"), Is.False);
    }

    [Test]
    public void WhatAnUpdateStoresIsSeenByTheNextRunOnly()
    {
        Version.Init();
        Assert.That(Version.PreviousConfigVersion, Is.EqualTo("1.0.0"));
        // Updated writes to the preferences only. The property keeps what Init has read, so code
        // later in the same run still sees the old version.
        Version.Updated();
        Assert.That(Version.PreviousConfigVersion, Is.EqualTo("1.0.0"));
        Version.Init();
        Assert.That(Version.PreviousConfigVersion, Is.EqualTo(Pellkit.BuildVersion));
        Assert.That(Version.VersionIdentifier, Does.StartWith($"v. {Pellkit.BuildVersion}("));
        Version.ResetMigration();
        Assert.That(Preferences.GetText(Version.ConfigVersionKey), Is.EqualTo("1.0.0"));
    }
}

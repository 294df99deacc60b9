/*
 * Checks that CustomTransform turns backslashes into slashes only for a bundle with a web address,
 * leaving drive paths and other types as they are, and that Addressables uses this method.
 */
using Lumora.Data;

namespace Lumora.Tests;

public class BundleAddressTests : GameTest
{
    [TestCase(typeof(AssetBundle), @"http:\\host\a.bundle", "http://host/a.bundle")]
    [TestCase(typeof(AssetBundle), @"C:\content\a.bundle", @"C:\content\a.bundle")]
    [TestCase(typeof(Sprite), @"http:\\host\a.svg", @"http:\\host\a.svg")]
    public void OnlyWebAddressesOfBundlesAreMended(Type type, string id, string used) =>
        Assert.That(AssetIdTransformFuncChanger.CustomTransform(new("a", id, type)), Is.EqualTo(used));

    [Test]
    public void TheGameUsesIt() => Assert.That(Addressables.InternalIdTransform, Is.EqualTo((Func<ResourceLocation, string>)AssetIdTransformFuncChanger.CustomTransform));
}

using Lumora.Data;

namespace Lumora.Tests;

public class SerializerWarmUpTests
{
    // No game runs here, as none is at hand on the thread that does it.
    [Test]
    public void ASampleOfEveryRecordCanBeWritten() => Assert.That(SerializedDataAOTInitializer.WriteSamples, Throws.Nothing);
}

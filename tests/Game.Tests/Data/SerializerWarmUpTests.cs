using Lumora.Data;

namespace Lumora.Tests;

public class SerializerWarmUpTests
{
    // No game runs here, because the thread that writes the samples cannot use one either.
    [Test]
    public void ASampleOfEveryRecordCanBeWritten() => Assert.That(SerializedDataAOTInitializer.WriteSamples, Throws.Nothing);
}

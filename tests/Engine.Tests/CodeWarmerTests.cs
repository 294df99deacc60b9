/*
 * Checks that CodeWarmer.Compile prepares a class's methods without running its static
 * constructor, and that the first call then compiles next to nothing.
 */
using System.Runtime;
using System.Runtime.CompilerServices;

namespace Engine.Tests.Cold;

public class CodeWarmerTests
{
    private static bool _hasRun;

    /// <summary>
    /// Lists of a value type get machine code of their own, so an enum private to this test cannot
    /// have been warmed by others.
    /// </summary>
    private enum Spice { Salt }

    private static class Shelf
    {
        static Shelf() => _hasRun = true;

        [MethodImpl(MethodImplOptions.NoInlining)]
        public static int Count()
        {
            List<Spice> spices = [Spice.Salt];
            return spices.Count;
        }
    }

    [Test]
    public void CodeIsCompiledWithItsListsAndNothingOfItRuns()
    {
        CodeWarmer.Compile(typeof(Shelf));
        Assert.That(_hasRun, Is.False);

        var before = JitInfo.GetCompiledMethodCount(currentThread: true);
        Shelf.Count();
        Assert.That(JitInfo.GetCompiledMethodCount(currentThread: true) - before, Is.LessThan(2));
    }
}

/*
 * Tests ViewsQueue on its own: the order of items while the ring wraps, is trimmed and grows, and
 * the answers of an empty queue or of an enumerator whose queue has changed.
 */
using Velmoran.UI;

namespace Velmoran.Tests;

public class ViewsQueueTests
{
    [Test]
    public void TheRingKeepsItsOrderAcrossItsEnd()
    {
        var queue = new ViewsQueue<int>([1, 2, 3, 4]);
        Assert.That((queue.Dequeue(), queue.Dequeue()), Is.EqualTo((1, 2)));
        queue.Enqueue(5);
        queue.Enqueue(6);
        // The queue now holds 3, 4, 5, 6, so offset 1 from the front is 4. Tuple items are
        // evaluated from left to right, which is why second can be read after the call that sets
        // it.
        Assert.That((queue.PeekLast(), queue.TryPeek(out var second, 1), second), Is.EqualTo((6, true, 4)), "over the end of the ring");
        queue.Enqueue(7);
        queue.TrimExcess();
        queue.Enqueue(8);
        // Six items have the offsets 0 to 5, so 6 is the first one past the end.
        Assert.That((queue.ToArray(), queue.Contains(7), queue.Contains(1), queue.TryPeek(out _, 6)), Is.EqualTo((new[] { 3, 4, 5, 6, 7, 8 }, true, false, false)));
        Assert.That(queue, Is.EqualTo([3, 4, 5, 6, 7, 8]));
    }

    [Test]
    public void AnEmptyQueueAndAChangedOneSaySo()
    {
        var queue = new ViewsQueue<string>();
        Assert.That((queue.Peek("none"), queue.PeekLast("none"), queue.TryDequeue(out _), queue.ToArray()), Is.EqualTo(("none", "none", false, Array.Empty<string>())));
        foreach (Action take in new Action[] { () => queue.Dequeue(), () => queue.Peek(), () => queue.PeekLast() })
            Assert.That(take, Throws.InvalidOperationException.With.Message.EqualTo("Queue empty."));
        Assert.That(() => new ViewsQueue<string>(-1), Throws.InstanceOf<ArgumentOutOfRangeException>().With.Message.StartsWith("Non-negative number required."));

        queue.Enqueue("a");
        var items = queue.GetEnumerator();
        // The enumerator has not moved yet, so it has no current item although the queue holds
        // "a".
        Assert.That(() => items.Current, Throws.InvalidOperationException);
        queue.Enqueue("b");
        Assert.That(() => items.MoveNext(), Throws.InvalidOperationException.With.Message.StartsWith("Collection was modified"));
    }
}

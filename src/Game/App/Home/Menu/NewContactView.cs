/*
 * Sets the person's avatar before the bubble pops up.
 */
using Lumora.Story;

namespace Lumora;

public sealed class NewContactView : NewsBubble
{
    public Task Show(Person person)
    {
        Icon.Sprite = person.Avatar();
        return Pop();
    }
}

/*
 * Build places a customer for each value of TaskPerson in a grid of four columns, with a card
 * below, and keeps them by person. Play then measures each one against the card and checks that
 * the skin has closed eyes.
 */
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Everybody who orders at the counter, at the size that they have above their cards.</summary>
public sealed class CustomersScene : TestScene
{
    private readonly Dictionary<TaskPerson, SkeletonAnimation> _customers = [];

    protected override void Build()
    {
        foreach (var person in Enum.GetValues<TaskPerson>())
        {
            var index = (int)person;
            // Person 5 gets column 1 and row 1, which is (-1.975, 4).
            var place = new Vector3(index % 4 * 3.95f - 5.925f, 9.4f - index / 4 * 5.4f, 0);
            var customer = Show("Characters/Customers/Customer", place).Get<SkeletonAnimation>()!;
            // The skin must bear the same name as the enum value.
            customer.Wear(person.ToString());
            // Starts each one at a different moment of the animation, so that they don't all move
            // in step.
            customer.Update(index * 0.53f);
            _customers.Add(person, customer);
            Show("Toolkit/Card", place + new Vector3(0, -0.5f, -1)).Get<Image>()!.Size = new(3.9f, 1.2f);
        }
    }

    public override async Task Play(Player player)
    {
        foreach (var (person, customer) in _customers)
        {
            var bust = customer.Bounds;
            var origin = customer.Transform.Position;
            // The figure's origin is on the counter's edge, so its lowest point must be there too,
            // within 0.02.
            Expect(MathF.Abs(bust.Min.Y - origin.Y) < 0.02f, $"{person} stands on the counter");
            Expect(bust.Max.Y - origin.Y is > 3 and < 4.3f && bust.Max.X - bust.Min.X < 4, $"{person} fits above a card");
            var eyes = customer.Skeleton.FindSlot("eyes")!.Data.Index;
            Expect(customer.Skeleton.Skin!.Get(eyes, "closed") is not null, $"{person} can blink");
        }
        await Wait.Seconds(1, Game.Running);
    }
}

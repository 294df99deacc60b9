using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about a firework in a bubble. If there is an order for it, the player launches the firework at once.</summary>
public sealed class FireworkBubbleTutorialRunner : BubbleTutorialRunner
{
    private sealed class FireworkLaunchStep(FireworkBubbleTutorialRunner lesson) : BoardStep(lesson)
    {
        private const TokenType Firework = TokenType.CheckmarkFirework;

        protected override async Task Teach()
        {
            if (!FireworkMechanics.CanBeLaunched(Firework) || Board.Grid.FindAny(static token => token.Type == Firework) is not { } holder)
                return;
            var isLaunched = false;
            FireworkMechanics.FireworkLaunched += OnLaunched;
            using var listening = WhileRunning.Register(StopListening);
            // The first tap on a token only selects it, and the next one uses it. Selected beforehand, it needs one tap.
            Board.SelectedToken = holder;
            while (!isLaunched && FireworkMechanics.CanBeLaunched(Firework) && await AskForTap(holder, Texts.MessageBox.Tutorials.AFireworkInABubble))
            {
            }
            StopListening();
            TutorialMask.Hide().Forget();

            void OnLaunched() => isLaunched = true;
            void StopListening() => FireworkMechanics.FireworkLaunched -= OnLaunched;
        }
    }

    public override TutorialId Id => TutorialId.FireworkBubble;
    protected override string HighlightMessage => Texts.MessageBox.Tutorials.AFireworkInABubble;
    protected override string PopMessage => Texts.MessageBox.Tutorials.HereIsSomeGems;

    public override void Prepare()
    {
        base.Prepare();
        if (!IsCompleted)
            Queue.Add(new FireworkLaunchStep(this));
    }
}

using Lumora.Data;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// The lesson about the first minutes on the board: three merges make a generator, and its tokens fill the first order. Then the player
/// plays freely, with a hand that shows the next pair, until no order is left.
/// </summary>
public sealed partial class MergeTutorialRunner_V2 : BaseMergeTutorialRunner
{
    /// <summary>A step of the lesson about the first minutes on the board, which can read the lesson's settings.</summary>
    private abstract class Step(MergeTutorialRunner_V2 lesson) : MentorStep(lesson.Id, lesson._person)
    {
        protected MergeTutorialRunner_V2 Lesson => lesson;
    }

    public const string CustomDataKey = "MergeTutorialRunner_V2_CustomData";

    /// <summary>The type of the generator that the first merges make.</summary>
    [Stored] private TokenType _parentType;
    /// <summary>The type of the tokens that the generator produces.</summary>
    [Stored] private TokenType _mergeType;
    [Stored] private Person _person;
    /// <summary>The text key of the speech about the first order.</summary>
    [Stored] private string _firstTaskMessage = "";
    /// <summary>Column and row of the left token of the first pair, on a board of normal size.</summary>
    [Stored] private Vector2 _defaultDragPosition;
    /// <summary>Column and row of the left token of the first pair, on a small board.</summary>
    [Stored] private Vector2 _smallFieldDragPosition;

    protected override bool BeginsOnOpenBoard => ConstantsConfig.IsLinearFlow;

    /// <summary>The currency that the first orders pay.</summary>
    private static Currency Earned => ConstantsConfig.IsLinearFlow ? Currency.Bucks : Currency.Stars;

    /// <summary>Cancelled when the running lesson ends.</summary>
    private static CancellationToken WhileTaught => TutorialController.CurrentRunner?.WhileRunning ?? Game.Running;

    public override void OnCompleted()
    {
        TutorialDataManager.RemoveCustomData(CustomDataKey);
        base.OnCompleted();
    }

    protected override void Fill(bool startFromMainPage)
    {
        if (startFromMainPage)
            Queue.Add(new MainPageStep(this));
        Queue.Add(
            new IntroStep(this), new DragStep(this), new DragStep2(this), new DragStep3(this), new SpawnStep(this), new Merge1Step(this),
            new CompleteTaskStep(this), new DescriptionStep(this), new SpawnStep2(this), new CompleteTaskStep2(this));
    }
}

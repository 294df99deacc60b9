using Lumora.Data;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// The first minutes on the board, from the play button to the second order: three merges make a machine, its taps and two
/// merges make what is ordered. Then she plays freely, with a hand that shows the next pair, until no order is left.
/// </summary>
public sealed partial class MergeTutorialRunner_V2 : BaseMergeTutorialRunner
{
    /// <summary>One of its steps, which knows the lesson's settings.</summary>
    private abstract class Step(MergeTutorialRunner_V2 lesson) : MentorStep(lesson.Id, lesson._person)
    {
        protected MergeTutorialRunner_V2 Lesson => lesson;
    }

    public const string CustomDataKey = "MergeTutorialRunner_V2_CustomData";

    /// <summary>The machine, and what it makes.</summary>
    [Stored] private TokenType _parentType, _mergeType;
    [Stored] private Person _person;
    /// <summary>Said when the first order can be delivered.</summary>
    [Stored] private string _firstTaskMessage = "";
    /// <summary>Column and row of the first pair's left half.</summary>
    [Stored] private Vector2 _defaultDragPosition, _smallFieldDragPosition;

    protected override bool BeginsOnOpenBoard => ConstantsConfig.IsLinearFlow;

    /// <summary>What the orders of these minutes pay.</summary>
    private static Currency Earned => ConstantsConfig.IsLinearFlow ? Currency.Bucks : Currency.Stars;

    /// <summary>Ends with the lesson.</summary>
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

using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>The way to the missions while one can be started.</summary>
public sealed class MissionsEntry : StripEntry<MissionsTaskElement>
{
    protected override bool IsOn(MergeSettings settings) => ConstantsConfig.IsLinearFlow && settings.IsMissionsEnabled;

    protected override void Start()
    {
        var badge = ItemNotificationManager.Missions;
        badge.ValueChanged += OnValueChanged;
        TutorialController.Complete += OnLessonCompleted;
        AtClose(() =>
        {
            badge.ValueChanged -= OnValueChanged;
            TutorialController.Complete -= OnLessonCompleted;
        });
        Follow(withAnimation: false);

        void OnValueChanged()
        {
            Follow(withAnimation: true);
            Orders.TellOrdersChanged(onInit: false);
        }

        void OnLessonCompleted(TutorialId id)
        {
            if (id == TutorialId.Merge)
                OnValueChanged();
        }

        // Before the end of the first merges it would lead her away from them, to a home without any button.
        void Follow(bool withAnimation)
        {
            if (badge.Amount == 0 || !TutorialController.IsStepCompleted(TutorialId.Merge))
            {
                Go();
            }
            else if (View == null)
            {
                Come(MergePool.Get<MissionsTaskElement>(MissionsTaskElement.PoolKey)!);
                View!.Show(withAnimation);
            }
        }
    }
}

using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>The entry on the order strip that leads to the missions while one can be started.</summary>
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

        // Before the lesson on merging has ended, the entry would lead the player away from it, to a main page without any button.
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

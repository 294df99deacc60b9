using Lumora.Story;

namespace Lumora.House;

/// <summary>The last room is done: the whole house under its lit lamp, with fireworks and a word from her friends. It comes once.</summary>
public sealed class FinishedHouseMessageBox : MessageBox
{
    /// <summary>Seconds between two rockets. The fireworks' own delays follow the same beat.</summary>
    private const float Beat = 0.7f;
    private const int Rockets = 3;

    [Stored] private ParticleSystem _fireworks = null!;
    [Stored] private SoundClip? _bang;
    [Stored] private SerializedDictionary<Person, PersonAvatar> _friends = [];

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        foreach (var (person, face) in _friends)
        {
            face.SetPerson(PersonManager.ConfigOrNeutral(person));
            face.ShowEmotion(ChatEmotion.Happy).Forget();
        }
    }

    protected override Task DoShow()
    {
        _fireworks.Play();
        for (var rocket = 1; rocket <= Rockets; rocket++)
            DelayedCall.Run(this, rocket * Beat, () => _bang.PlaySound());
        return base.DoShow();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _fireworks.Stop(clear: true);
    }
}

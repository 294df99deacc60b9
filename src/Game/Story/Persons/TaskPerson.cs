namespace Lumora.Story;

/// <summary>
/// Somebody who gives orders. Saves hold the number. The names are labels and say nothing of how anybody looks. Those of the story's people are the
/// same as in <see cref="Person"/>.
/// </summary>
public enum TaskPerson
{
    Afro_Boy = 0,
    Afro_Girl = 1,
    Asian_Girl = 2,
    Quillan = 3,
    Chinese_Man = 4,
    Gui_in_trailer = 5,
    Hindy_Man = 6,
    Hipster_Mark = 7,
    Lesbian_Girl = 8,
    Mexican_Girl = 9,
    Rich_Senior_Woman = 10,
    Gus_Harrow = 11,
    Baron = 12,
    Brad = 13,
    Troy = 14,
    JeanPaul = 15,
    Kris = 16,
    SpecialAgent = 17,
    Zudo = 18,
    Raccoon = 19,
}

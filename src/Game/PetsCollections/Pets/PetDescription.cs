/*
 * Shows what kind of bonus a pet gives, how large it is on a given level and how large it will be
 * on the next. SetBonusDescription rewrites all three labels from the pet's bonus and the settings
 * that GetPet finds for the two levels.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>What a pet is good at, now and on its next level.</summary>
public sealed class PetDescription : Node
{
    private static readonly Color Better = new(0x22, 0x91, 0x3A);

    private readonly Label _descriptionTitle = new("") { Font = Fonts.Heading, FontSize = 50, Place = (40, 12, 820, 66) };
    private readonly Label _descriptionLabel = new("") { Font = Fonts.Heading, FontSize = 38, Place = (40, 78, 820, 56) };
    private readonly Label _descriptionNextLevel = new("")
    {
        Font = Fonts.Heading, FontSize = 36, Color = Better, Place = (40, 134, 820, 50),
    };

    public PetDescription() =>
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            _descriptionTitle,
            _descriptionLabel,
            _descriptionNextLevel,
        ];

    public void SetBonusDescription(IPetsModel pets, IPet pet, int level)
    {
        // A new kind of bonus needs a case here. Without one this throws before any label has
        // changed.
        var (title, label) = pet.Bonus switch
        {
            PetBonus.Raid => (Texts.ScreenPetsMessageRacoon, Texts.ScreenPetsDescriptionLabelRacoon),
            PetBonus.Attack => (Texts.ScreenPetsMessageLeo, Texts.ScreenPetsDescriptionLabelLeo),
            PetBonus.Defense => (Texts.ScreenPetsMessageCorgi, Texts.ScreenPetsDescriptionLabelCorgi),
            _ => throw new NotSupportedException($"Nobody has said what {pet.Bonus} is."),
        };
        _descriptionTitle.SetKey(title);
        _descriptionLabel.SetKey(label, pets.GetPet(pet.Bonus, level)?.bonusPercent);
        // Emptied first, because GetPet finds nothing above the highest level and the text of an
        // earlier call would stay. If the levels end at 5, level 4 shows the bonus of 5, and level
        // 5 leaves this line blank.
        _descriptionNextLevel.Text = "";
        if (pets.GetPet(pet.Bonus, level + 1) is { } next)
        {
            _descriptionNextLevel.SetKey(Texts.ScreenPetsNextLevelLabel, next.bonusPercent);
        }
    }
}

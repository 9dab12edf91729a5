/*
 * Shows the picture, name and description of one building, given by its HouseBonus. The
 * constructor lays out the parts with first contents, and Created replaces these with what the
 * settings hold for the village's current skin.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Building;

/// <summary>The story of a building, with a picture of what it will be one day.</summary>
public sealed class VillageHintWindow : PanelWindow<VillageHintWindow>
{
    private readonly HouseBonus _type;
    /// <summary>
    /// Shows the village icon until Created sets the building's own picture.
    /// </summary>
    private readonly Picture _image = new(Pictures.IconVillage) { Width = 520, Height = 520 };
    private readonly Label _name = new("") { Font = Fonts.Heading, FontSize = 56 };
    private readonly Label _descriptionText = Message(Texts.VillageBuildTitle);
    [Inject] private readonly ScriptableVillageSettings _villageSettings = null!;
    [Inject] private readonly IVillageModel _village = null!;

    public VillageHintWindow(HouseBonus type)
        : base(panel: Pictures.WindowLetter)
    {
        _type = type;
        Picture view = new(Pictures.ViewDay) { Width = ContentWidth, Height = 308, Y = -70 };
        Content.Children = [new Node { Width = ContentWidth, Height = 520, Children = [view, _image] }, _name, _descriptionText];
    }

    protected override (float Scale, float Seconds) Exit => default;

    // Only its button closes it.
    protected override void OnBlendClick()
    {
    }

    protected override void Created()
    {
        base.Created();
        // This cannot be done in the constructor, where the injected fields are still null. The
        // skin is read once, so an open window keeps the texts of the village it was opened for.
        var description = _villageSettings.Find(_village.Skin).Describe(_type);
        _image.Id = description.BigSprite;
        _name.SetKey(description.Name);
        _descriptionText.SetKey(description.Description);
    }
}

using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>One building of the village: how it stands, its stars, and what the next step costs.</summary>
public sealed class HouseView : Node
{
    private const int Stages = 5;
    private const float GrowTime = 0.45f;

    private readonly string _name;
    private readonly Picture _picture;
    private readonly Picture[] _stars;
    private readonly Button _step;
    private readonly Label _price = new("") { Font = Fonts.SmallButton, Place = (64, 12, 156, 60) };
    private bool _isShown;

    /// <param name="name">The building's name among the pictures.</param>
    /// <param name="size">How large its picture is.</param>
    /// <param name="step">What a click on the price does.</param>
    public HouseView(string name, float size, Action step)
    {
        _name = name;
        float left = (size - 190) / 2, below = size - 21;
        _stars = [.. Enumerable.Range(0, Stages).Select(star => new Picture(Pictures.IconStarEmpty) { Place = (left + (38 * star), below, 42, 42) })];
        Children =
        [
            _picture = new Picture(Picture(0, 0, false)) { Place = (0, 0, size, size) },
            .. _stars,
            _step = new Button(Buttons.Green.Small(), new Picture(Pictures.IconCoin) { Place = (18, 14, 50, 50) }, _price)
            {
                Place = ((size - 230) / 2, below + 40, 230, 92), Pressed = step,
            },
        ];
    }

    public void Show(int village, VillageBuildingParameters building, long coins)
    {
        bool isBroken = building.status == HouseStatus.Broken;
        var picture = Picture(village, building.stage, isBroken);
        if (_isShown && _picture.Id != picture)
            Motions.To(0.8f, 1, GrowTime, scale => _picture.Scale = scale).SetEase(Ease.BackOut).OwnedBy(this);

        (_picture.Id, _isShown) = (picture, true);
        for (int star = 0; star < Stages; star++)
            _stars[star].Id = star < building.stage ? Pictures.IconStar : Pictures.IconStarEmpty;

        long price = isBroken ? building.fixCost : building.upgradeCost;
        _step.Enabled = isBroken || building.stage < Stages;
        _step.LooksDisabled = price > coins;
        _price.Text = StringFormatHelper.ConvertValueToSuffixedFormat(price, 1000, 2);
    }

    /// <summary>Shows a building of another village, and what a hit on it pays.</summary>
    public void Target(int village, VillageBuildingParameters building, long coins)
    {
        Show(village, building, coins);
        _step.Enabled = true;
        _step.LooksDisabled = false;
        _price.Text = StringFormatHelper.ConvertValueToSuffixedFormat(coins, 1000, 2);
    }

    public void HideStep() => _step.Enabled = false;

    /// <summary>A stone comes down on it.</summary>
    public void Break(int village, int stage)
    {
        HideStep();
        _picture.Id = Picture(village, stage, isBroken: true);
        Motions.To(-14, 0, GrowTime, turn => _picture.Rotation = turn).SetEase(Ease.BackOut).OwnedBy(this);
    }

    private PictureId Picture(int village, int stage, bool isBroken) =>
        new(string.Create(CultureInfo.InvariantCulture, $"village-{village + 1}/{_name}-{stage}{(isBroken && stage > 0 ? "-damaged" : "")}"));
}

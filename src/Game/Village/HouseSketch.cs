/*
 * Draws one building with a row of stars and a button that carries a price. Show chooses picture,
 * stars and price from the building's parameters; Strike, unless a shield is up, changes the
 * picture ahead of the next Show. _village and _stage, set by Show, go into the picture's name, so
 * Strike damages the building that was shown last.
 */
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
public sealed class HouseSketch : Node
{
    private const int Stages = 5;
    private const float GrowTime = 0.45f;
    private const float ShieldSize = 170;

    private readonly string _name;
    private readonly Picture _picture;
    private readonly Picture[] _stars;
    private readonly Button _step;
    private readonly Label _price = new("") { Font = Fonts.SmallButton, Place = (76, 12, 138, 60) };
    private int _village;
    private int _stage;
    private bool _isShown;

    /// <param name="name">The building's name among the pictures.</param>
    /// <param name="size">How large its picture is.</param>
    /// <param name="step">What a click on the price does.</param>
    public HouseSketch(string name, float size, Action step)
    {
        // Set first, because Picture reads it below. _village and _stage are still 0 then, so the
        // sketch begins with stage 0 of village-1.
        _name = name;
        float left = (size - 190) / 2, below = size - 21;
        // Five stars 38 apart take 190, which centres the row: at size 240 it starts at 25, and at
        // 219 down, so it overlaps the picture's lower edge by 21.
        _stars = [.. Enumerable.Range(0, Stages).Select(star => new Picture(Pictures.IconStarEmpty) { Place = (left + (38 * star), below, 42, 42) })];
        Children =
        [
            _picture = new Picture(Picture(isBroken: false)) { Place = (0, 0, size, size) },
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
        (_village, _stage) = (village, building.stage);
        var picture = Picture(isBroken);
        // The first Show sets the picture without a pop, and so does a later one that finds it
        // unchanged, such as the ruin that Strike has put there.
        if (_isShown && _picture.Id != picture)
            Motions.To(0.8f, 1, GrowTime, scale => _picture.Scale = scale).SetEase(Ease.BackOut).OwnedBy(this);

        (_picture.Id, _isShown) = (picture, true);
        for (int star = 0; star < Stages; star++)
            _stars[star].Id = star < building.stage ? Pictures.IconStar : Pictures.IconStarEmpty;

        long price = isBroken ? building.fixCost : building.upgradeCost;
        Offer(price, isEnough: price <= coins);
        // Comes after Offer, which turns the button on. At stage 5 it goes off again, unless there
        // is a repair to pay for.
        _step.Enabled = isBroken || building.stage < Stages;
    }

    /// <summary>Puts an amount on the button.</summary>
    public void Offer(long coins, bool isEnough = true)
    {
        _step.Enabled = true;
        _step.LooksDisabled = !isEnough;
        _price.Text = StringFormatHelper.ConvertValueToSuffixedFormat(coins, 1000, 2);
    }

    public void HideStep() => _step.Enabled = false;

    /// <summary>A stone comes down on it, and bounces off where a shield is up.</summary>
    public void Strike(bool isGuarded)
    {
        HideStep();
        if (isGuarded)
        {
            var shield = Add(new Picture(Pictures.HudShield) { Place = ((Width - ShieldSize) / 2, (Height - ShieldSize) / 2, ShieldSize, ShieldSize) });
            Motions.To(0.4f, 1, GrowTime, scale => shield.Scale = scale).SetEase(Ease.BackOut).OwnedBy(shield);
            return;
        }

        // At stage 0 the name is the same for both states, so an empty plot only shakes.
        _picture.Id = Picture(isBroken: true);
        Motions.To(-14, 0, GrowTime, turn => _picture.Rotation = turn).SetEase(Ease.BackOut).OwnedBy(this);
    }

    /// <summary>
    /// Villages count from 0 here and from 1 in the names: _village 1 at stage 3, broken, gives
    /// village-2 and the ending -3-damaged.
    /// </summary>
    private PictureId Picture(bool isBroken) =>
        new(string.Create(CultureInfo.InvariantCulture, $"village-{_village + 1}/{_name}-{_stage}{(isBroken && _stage > 0 ? "-damaged" : "")}"));
}

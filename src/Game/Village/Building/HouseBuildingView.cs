/*
 * Shows one HouseModel as a row and offers its next step for coins or for an ad. The constructor
 * creates all the parts; Show then reads the model and switches them on or off, and ShowLook sets
 * icons, name, bar and stars. The row doesn't subscribe to the model, so its owner must call Show
 * after a change. Nothing is paid here: the owner attaches handlers through UpgradePressed and to
 * the exposed buttons.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Building;

/// <summary>A building in the list of the village: how far it is, and the button for its next step.</summary>
public sealed class HouseBuildingView : Node
{
    /// <summary>
    /// Stars stand at 200, 235, 270 and so on. Each is 40 wide, so neighbours overlap by 5.
    /// </summary>
    private const float FirstStar = 200;
    private const float StarStep = 35;
    private const float PriceSize = 38;
    private const float MillionsSize = 33;
    private const float NameSize = 40;

    // Stars that are still to be won only hint at their places.
    private const float EmptyStar = 0.42f;

    /// <summary>
    /// The build and repair buttons share this place, so Show must never enable both.
    /// </summary>
    private static readonly Place ButtonPlace = (566, 34, 248, 124);
    /// <summary>
    /// Sits 24 higher than the coin button and ends at 10 + 124 = 134, just where the price below
    /// it begins.
    /// </summary>
    private static readonly Place FreeButtonPlace = (566, 10, 248, 124);
    private static readonly Place NamePlace = (204, 40, 350, 62);

    // Leaves room for the picture of the next stage.
    private static readonly Place ShortNamePlace = (204, 6, 188, 96);

    private readonly HouseIcon _icon = new() { Place = (24, 18, 148, 148) };
    private readonly HouseIcon _nextIcon = new() { Place = (8, 4, 134, 146) };
    private readonly Node _next;
    private readonly Label _name;
    private readonly Bar _progress = new(Pictures.BarFrame, Pictures.BarFillGold, unit: 0.26f) { Place = (204, 120, 172, 24) };
    private readonly Picture[] _stars;
    private readonly ButtonExt _build;
    private readonly ButtonExt _repair;
    /// <summary>
    /// Empty until Show picks the caption.
    /// </summary>
    private readonly Label _buildText = new("") { Font = Fonts.CaptionOnPicture, Place = (18, 24, 212, 38) };
    private readonly PriceTag _buildPrice = new(Pictures.IconCoin, "", PriceSize) { Y = -20 };
    private readonly PriceTag _repairPrice = new(Pictures.IconCoin, "", PriceSize) { Y = -20 };
    private readonly PriceTag _priceBelowFree = new(Pictures.IconCoin, "", PriceSize);

    public HouseBuildingView(HouseModel model, TextKey name)
    {
        Model = model;
        (Width, Height) = (828, 192);
        _stars =
        [
            .. Enumerable.Range(0, VillageSettingsRecord.Stages)
                .Select(star => new Picture(Pictures.IconStarEmpty) { Place = (FirstStar + (StarStep * star), 111, 40, 40) }),
        ];
        BonusButton = new TouchArea { Place = (10, 2, 182, 182), Children = [_icon] };
        _build = Button(Buttons.Green, _buildText, _buildPrice);
        _repair = Button(
            Buttons.Blue,
            new Label(Texts.WindowAdFixFix) { Font = Fonts.CaptionOnPicture, Place = (18, 24, 212, 38) },
            _repairPrice);
        UpgradeForAdsButton = FreeButton(Texts.BuildingsUpgratde);
        FixForAdsButton = FreeButton(Texts.WindowAdFixFix);
        _next = new Node
        {
            Place = (406, 11, 150, 168),
            Children =
            [
                new Picture(Pictures.WindowNext) { Anchor = Anchor.Stretch },
                _nextIcon,
                new Picture(Pictures.IconArrow) { Place = (-25, 95, 50, 50) },
            ],
        };
        // Has no place yet; ShowLook sets it, depending on whether the next stage is pictured.
        _name = new Label(name) { Font = Fonts.Heading, FontSize = NameSize, Wraps = true, Align = TextAlign.Left, StandsBelow = true };
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            new Picture(Pictures.WindowView) { Place = (12, 11, 172, 168) },
            BonusButton,
            _progress,
            .. _stars,
            _next,
            _build,
            _repair,
            UpgradeForAdsButton,
            FixForAdsButton,
            new Node { Place = (566, 134, 248, 44), Children = [_priceBelowFree] },
            _name,
            CompleteText,
        ];
    }

    public HouseModel Model { get; }

    /// <summary>The picture, which leads to the story of the building.</summary>
    public TouchArea BonusButton { get; }

    /// <summary>Builds, raises or repairs, whatever comes next.</summary>
    public ButtonExt UpgradeButton => Model.Status.CurrentValue == HouseStatus.Broken ? _repair : _build;

    public ButtonExt UpgradeForAdsButton { get; }

    public ButtonExt FixForAdsButton { get; }

    public Label CompleteText { get; } = new(Texts.BuildingsCompleteLabel) { Font = Fonts.Heading, Place = (552, 66, 250, 60) };

    /// <summary>Called when the button to build, raise or repair for coins is pressed.</summary>
    public Action? UpgradePressed
    {
        // Both coin buttons get the handler because a building can break or be repaired while the
        // row exists, and either button may then be the visible one.
        init
        {
            _build.Clicked += value;
            _repair.Clicked += value;
        }
    }

    /// <summary>Shows how the building stands now.</summary>
    /// <param name="canPay">The player has the coins for the next step.</param>
    /// <param name="isFixFree">An ad pays for the repair.</param>
    /// <param name="isUpgradeFree">An ad pays for the next stage.</param>
    public void Show(bool canPay, bool isFixFree, bool isUpgradeFree)
    {
        bool isComplete = Model.IsComplete.CurrentValue, isBroken = Model.Status.CurrentValue == HouseStatus.Broken;
        // A broken building at the last stage is not finished by its stage alone, so its repair is
        // still offered unless the model calls it complete.
        bool isFree = isFixFree || isUpgradeFree,
            isFinished = isComplete || (!isBroken && Model.Stage.CurrentValue >= VillageSettingsRecord.Stages);
        // At most one of the text and the four buttons is shown. An ad offer replaces the coin
        // buttons, and if both ads are offered the repair wins.
        CompleteText.Enabled = isFinished;
        (_build.Enabled, _repair.Enabled) = (!isFinished && !isFree && !isBroken, !isFinished && !isFree && isBroken);
        (FixForAdsButton.Enabled, UpgradeForAdsButton.Enabled) = (!isFinished && isFixFree, !isFinished && isUpgradeFree && !isFixFree);
        // The coin price stays visible under an ad button.
        _priceBelowFree.Enabled = !isFinished && isFree;
        foreach (var button in (ReadOnlySpan<ButtonExt>)[_build, _repair, UpgradeForAdsButton, FixForAdsButton])
        {
            // While the status is WaitOk no step can be started. The buttons stay locked until
            // Show is called with another status.
            button.Interactable = Model.Status.CurrentValue != HouseStatus.WaitOk;
        }

        // Stage 0 means that nothing stands yet, so the first step is called building and later
        // ones upgrading.
        _buildText.SetKey(Model.Stage.CurrentValue <= 0 ? Texts.BuildingsBuild : Texts.BuildingsUpgratde);
        foreach (var price in (ReadOnlySpan<PriceTag>)[_buildPrice, _repairPrice, _priceBelowFree])
        {
            (price.IsWithinReach, price.Price) = (canPay, HousePayment.Format(Model.Price));
            // Seven digits need smaller type: 999,999 is drawn at size 38, 1,000,000 at 33.
            price.DigitSize = Model.Price < 1_000_000 ? PriceSize : MillionsSize;
        }

        ShowLook(isBroken);
    }

    private static ButtonExt Button(ButtonStyle style, Label caption, PriceTag price) =>
        new(style.Small() with { Disabled = Pictures.ButtonShort }, caption, price) { Place = ButtonPlace };

    private static ButtonExt FreeButton(TextKey step)
    {
        Label caption = new(step) { Font = Fonts.CaptionOnPicture, Place = (18, 21, 212, 38) };
        Label free = new(Texts.BuildingsFree) { Font = Fonts.SmallButton with { Capitals = true }, Place = (34, 52, 180, 56) };
        return new(Buttons.Purple.Small(), caption, free) { Place = FreeButtonPlace };
    }

    private void ShowLook(bool isBroken)
    {
        // Without a current icon the previous one stays.
        _icon.Id = Model.CurrentIcon ?? _icon.Id;
        // The preview needs an intact building, a next icon and a next stage that differs from the
        // present one. This check also makes the NextIcon access below valid.
        bool hasNext = !isBroken && Model.NextIcon is not null && Model.NextStage.CurrentValue != Model.Stage.CurrentValue;
        _next.Enabled = hasNext;
        _name.Place = hasNext ? ShortNamePlace : NamePlace;
        if (hasNext)
        {
            _nextIcon.Id = Model.NextIcon!.Value;
        }

        // The remainder starts the count again after each Stages + 1 levels: a Level equal to
        // Stages lights all the stars, the one after it none.
        long level = Model.Level.CurrentValue % (VillageSettingsRecord.Stages + 1);
        // The bar runs one step behind the stars: a remainder of 2 lights two stars and sets the
        // bar to 0.25.
        _progress.Value = (level - 1) * 0.25f;
        for (int star = 0; star < _stars.Length; star++)
        {
            (_stars[star].Id, _stars[star].Alpha) = star < level ? (Pictures.IconStar, 1) : (Pictures.IconStarEmpty, EmptyStar);
        }
    }
}

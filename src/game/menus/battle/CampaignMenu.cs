namespace form;

/// <summary>What the menus about a campaign share.</summary>
public abstract class CampaignMenu(int campaignId = 0) : SubForm
{
    protected int campaignId_ = campaignId;

    protected CampaignData ShownCampaign => Data.campaignData[campaignId_];
}
